import { Landmark, MapPin, Milestone, Signpost } from 'lucide-react'
import { AuthInput } from '../kit/AuthInput.tsx'
import { AddressFields } from './AddressFields.tsx'
import { SignupSectionHeader } from './SignupSectionHeader.tsx'
import type { InstituteAddressData } from './stepRecords.ts'
import type { StepRecord } from './useStepRecord.ts'

export function InstituteAddressStep(record: StepRecord<InstituteAddressData>) {
  const { field } = record
  return (
    <>
      <SignupSectionHeader icon={MapPin} title="Institute address" />
      <div className="tv-signup__pair">
        <AddressFields record={record}>
          <AuthInput {...field('area')} label="Area" icon={<Milestone />} placeholder="e.g. Gachibowli" required />
          <AuthInput
            {...field('street')}
            label="Street"
            icon={<Signpost />}
            placeholder="Street / road name"
            autoComplete="address-line1"
            required
          />
          <AuthInput
            {...field('landmark')}
            label="Landmark"
            icon={<Landmark />}
            placeholder="Nearby landmark (optional)"
          />
        </AddressFields>
      </div>
    </>
  )
}
