import { AtSign, BadgeCheck, House, Mail, MapPin, Phone, User, UserRound } from 'lucide-react'
import { AuthInput } from '../kit/AuthInput.tsx'
import { AddressFields } from './AddressFields.tsx'
import { SignupSectionHeader } from './SignupSectionHeader.tsx'
import { SignupSelectField } from './SignupSelectField.tsx'
import { type AdminStepData, PRINCIPAL_DESIGNATIONS } from './stepRecords.ts'
import type { StepRecord } from './useStepRecord.ts'

const usernameText = (text: string) => text.replace(/[^a-zA-Z0-9._-]/g, '').slice(0, 64)

export function AdminDetailsStep(record: StepRecord<AdminStepData>) {
  const { field } = record
  return (
    <>
      <SignupSectionHeader icon={UserRound} title="Admin details" />
      <SignupSelectField
        {...field('role')}
        label="Select role"
        icon={<BadgeCheck />}
        options={PRINCIPAL_DESIGNATIONS}
        placeholder="Principal or Director…"
        required
      />
      <div className="tv-signup__pair">
        <AuthInput
          {...field('firstName')}
          label="First name"
          icon={<User />}
          placeholder="e.g. Asha"
          autoComplete="given-name"
          required
        />
        <AuthInput
          {...field('lastName')}
          label="Last name"
          icon={<User />}
          placeholder="e.g. Rao"
          autoComplete="family-name"
          required
        />
      </div>
      <div className="tv-signup__pair">
        <AuthInput
          {...field('username', usernameText)}
          label="Username"
          icon={<AtSign />}
          placeholder="e.g. asha.rao"
          hint="Used for Admin login"
          autoComplete="username"
          autoCapitalize="none"
          required
        />
        <AuthInput
          {...field('mobile')}
          label="Mobile number"
          type="tel"
          icon={<Phone />}
          placeholder="+91 90000 00000"
          autoComplete="tel"
          required
        />
      </div>
      <AuthInput
        {...field('email')}
        label="Email"
        type="email"
        icon={<Mail />}
        placeholder="asha.rao@school.example"
        autoComplete="email"
        required
      />
      <SignupSectionHeader icon={MapPin} title="Admin address" />
      <div className="tv-signup__pair">
        <AddressFields record={record}>
          <AuthInput
            {...field('address')}
            label="Full address"
            icon={<House />}
            placeholder="House / street, area, landmark"
            autoComplete="street-address"
            className="tv-signup__wide"
            required
          />
        </AddressFields>
      </div>
    </>
  )
}
