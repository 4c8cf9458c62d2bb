import { Building, Globe, Hash, Map as MapIcon, MapPinned } from 'lucide-react'
import type { ReactNode } from 'react'
import { AuthInput } from '../kit/AuthInput.tsx'
import { digitsOf } from '../kit/digits.ts'
import { SignupSelectField } from './SignupSelectField.tsx'
import { type AddressData, COUNTRIES, INDIA_STATES } from './stepRecords.ts'
import type { StepRecord } from './useStepRecord.ts'

const pincodeDigits = (text: string) => digitsOf(text, 6)

interface AddressFieldsProps {
  record: Pick<StepRecord<AddressData>, 'data' | 'field'>
  /** Extra fields between city and pin code, which differ between addresses. */
  children: ReactNode
}

export function AddressFields({ record: { data, field }, children }: AddressFieldsProps) {
  return (
    <>
      <SignupSelectField
        {...field('country')}
        label="Country"
        icon={<Globe />}
        options={COUNTRIES}
        placeholder="Select country…"
        required
      />
      {data.country === 'India' ? (
        <SignupSelectField
          {...field('state')}
          label="State"
          icon={<MapIcon />}
          options={INDIA_STATES}
          placeholder="Select state…"
          required
        />
      ) : (
        <AuthInput
          {...field('state')}
          label="State / Province"
          icon={<MapIcon />}
          placeholder="Enter state or province"
          autoComplete="address-level1"
          required
        />
      )}
      <AuthInput {...field('district')} label="District" icon={<MapPinned />} placeholder="e.g. Hyderabad" required />
      <AuthInput
        {...field('city')}
        label="City"
        icon={<Building />}
        placeholder="e.g. Hyderabad"
        autoComplete="address-level2"
        required
      />
      {children}
      <AuthInput
        {...field('pincode', pincodeDigits)}
        label="Pin code"
        icon={<Hash />}
        placeholder="e.g. 500032"
        inputMode="numeric"
        autoComplete="postal-code"
        required
      />
    </>
  )
}
