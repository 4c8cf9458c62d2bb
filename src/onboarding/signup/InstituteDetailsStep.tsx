import { Building2, Globe, GraduationCap, Hash, Mail, Phone, School } from 'lucide-react'
import { AuthInput } from '../kit/AuthInput.tsx'
import { SchoolLogoPicker } from './SchoolLogoPicker.tsx'
import { SignupSectionHeader } from './SignupSectionHeader.tsx'
import { SignupSelectField } from './SignupSelectField.tsx'
import { EDUCATION_BOARDS, INSTITUTE_TYPES, type InstituteStepData } from './stepRecords.ts'
import type { StepRecord } from './useStepRecord.ts'
import { instituteCodeText } from './validators.ts'

export function InstituteDetailsStep({ data, change, field }: StepRecord<InstituteStepData>) {
  return (
    <>
      <SignupSectionHeader icon={Building2} title="Institute details" />
      <AuthInput
        {...field('instituteName')}
        label="Institute name"
        icon={<School />}
        placeholder="e.g. Sunrise Public School"
        autoComplete="organization"
        required
      />
      <AuthInput
        {...field('instituteCode', instituteCodeText)}
        label="Institute code"
        icon={<Hash />}
        placeholder="e.g. sunrise-001"
        hint="Shown on login · must be unique"
        autoComplete="off"
        autoCapitalize="none"
        required
      />
      <div className="tv-signup__pair">
        <SignupSelectField
          {...field('instituteType')}
          label="Institute type"
          icon={<Building2 />}
          options={INSTITUTE_TYPES}
          placeholder="Select type…"
          required
        />
        <SignupSelectField
          {...field('educationBoard')}
          label="Select board"
          icon={<GraduationCap />}
          options={EDUCATION_BOARDS}
          placeholder="Select board…"
          required
        />
      </div>
      <SchoolLogoPicker preview={data.logoPreview} onChange={(logoPreview) => change({ logoPreview })} />
      <div className="tv-signup__pair">
        <AuthInput
          {...field('schoolPhone')}
          label="School number"
          type="tel"
          icon={<Phone />}
          placeholder="+91 90000 00000"
          autoComplete="tel"
          required
        />
        <AuthInput
          {...field('website')}
          label="Website link"
          type="url"
          icon={<Globe />}
          placeholder="www.school.example"
          hint="Optional"
          autoComplete="url"
        />
      </div>
      <AuthInput
        {...field('schoolEmail')}
        label="School email"
        type="email"
        icon={<Mail />}
        placeholder="office@school.example"
        autoComplete="email"
        required
      />
    </>
  )
}
