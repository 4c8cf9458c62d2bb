import type { Uuid } from '../../core/api/wireTypes.ts'
import { toUtcDateKey } from '../../core/format/dates.ts'
import { useCatalogYearsQuery } from '../../data/academics/academicYears.ts'
import type { AdmissionDetailItem } from '../../data/admissions/admissions.ts'
import { normalizeClassKey } from '../../data/classes/classNames.ts'
import type { ClassOption } from '../../data/classes/classOptions.ts'
import { isCollegeMode } from '../../data/device/academicStructure.ts'
import { RollNumberInput } from '../../people/enrollments/RollNumberInput.tsx'
import { GENDER_OPTIONS } from '../../people/students/studentWording.ts'
import type { FormOf } from '../../shell/form/useForm.ts'
import { DateField } from '../../shell/kit/dates/DateField.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { useOfferedSeats } from '../programs/useOfferedSeats.ts'
import { type ConversionForm, placeIn } from './conversionForm.ts'

interface ConversionFieldsProps {
  instituteId: Uuid
  application: Pick<AdmissionDetailItem, 'grade' | 'academicYear'>
  classOptions: ClassOption[]
  form: FormOf<ConversionForm>
}

export function ConversionFields({ instituteId, application, classOptions, form }: ConversionFieldsProps) {
  const { values, change, field, errors } = form
  const level = classOptions.find(({ value }) => value === values.className)
  const sections = level?.sections ?? []
  const place = sections.find(({ value }) => value === values.section)
  const opening = useOfferedSeats(instituteId).get(normalizeClassKey(level?.label))
  const seatsLeft = opening && Math.max(0, opening.seats - 1)
  const year = useCatalogYearsQuery(instituteId).data?.find(({ id }) => id === place?.academicYearId)
  return (
    <FormGrid>
      <Field label="First name" required error={errors.firstName}>
        <TextInput {...field('firstName')} ref={takeFocus} autoComplete="off" />
      </Field>
      <Field label="Surname" required error={errors.surname}>
        <TextInput {...field('surname')} autoComplete="off" />
      </Field>
      <Field
        label={isCollegeMode() ? 'Year' : 'Class'}
        required
        error={errors.className}
        hint={`Applied for ${application.grade}`}
      >
        <Select
          value={values.className}
          onChange={({ target }) => change(placeIn(classOptions.find(({ value }) => value === target.value)))}
        >
          <option value="">Select class</option>
          {optionsOf(classOptions)}
        </Select>
      </Field>
      <Field label="Section" required error={errors.section} hint="Assign class section">
        <Select {...field('section')} disabled={sections.length === 0}>
          {sections.length === 0 && <option value="">{level ? 'No sections available' : 'Select class first'}</option>}
          {optionsOf(sections)}
        </Select>
      </Field>
      {/* Read-only: the service enrolls into the active year, and openings are edited under "Programs & seats". */}
      <Field label="Academic year" hint={`Applied for ${application.academicYear}`}>
        <TextInput value={year?.label ?? '—'} readOnly disabled />
      </Field>
      <Field
        label="Seats still available"
        hint={
          opening
            ? `Current opening seats: ${opening.seats} · ${opening.classLabel}${seatsLeft === 0 ? ' · Opening will become Waitlist Only.' : ''}`
            : 'Not linked to an opening'
        }
      >
        <TextInput value={seatsLeft ?? '—'} readOnly disabled />
      </Field>
      <Field label="Gender" required error={errors.gender}>
        <Select {...field('gender')}>
          <option value="">Select gender</option>
          {optionsOf(GENDER_OPTIONS)}
        </Select>
      </Field>
      <Field label="Date of birth" error={errors.dateOfBirth} hint="From application">
        <DateField {...field('dateOfBirth')} max={toUtcDateKey()} />
      </Field>
      <Field label="Admission number" error={errors.admissionNumber}>
        <TextInput {...field('admissionNumber')} autoComplete="off" />
      </Field>
      <Field label="Roll number" error={errors.rollNo} hint="Optional">
        <RollNumberInput {...field('rollNo')} instituteId={instituteId} place={place} />
      </Field>
    </FormGrid>
  )
}
