import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { toUtcDateKey } from '../../core/format/dates.ts'
import { useAdmissionsOpeningsQuery } from '../../data/admissionPrograms.ts'
import type { ClassOption } from '../../data/classOptions.ts'
import { useNextRollNumber } from '../../people/enrollments/useNextRollNumber.ts'
import type { FormOf } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { openSeats } from '../programs/seats.ts'
import { type ConversionForm, placeIn } from './conversionForm.ts'

interface ConversionFieldsProps {
  instituteId: Uuid
  /** The class in the family's own words. */
  applied: string
  classOptions: ClassOption[]
  form: FormOf<ConversionForm>
}

export function ConversionFields({ instituteId, applied, classOptions, form }: ConversionFieldsProps) {
  const { values, change, field, errors } = form
  const level = classOptions.find(({ value }) => value === values.className)
  const sections = level?.sections ?? []
  const place = sections.find(({ value }) => value === values.section)
  const nextRollNumber = useNextRollNumber(instituteId, place?.academicYearId ?? '', place?.sectionId ?? '')
  const seats = openSeats(useAdmissionsOpeningsQuery(instituteId).data?.items ?? [], level?.label ?? '')
  const opening = seats === null ? '' : ` · ${counted(seats, 'open seat')}`
  return (
    <FormGrid>
      <Field label="First name" required error={errors.firstName}>
        <TextInput {...field('firstName')} ref={takeFocus} autoComplete="off" />
      </Field>
      <Field label="Surname" required error={errors.surname}>
        <TextInput {...field('surname')} autoComplete="off" />
      </Field>
      <Field label="Class" required error={errors.className} hint={`Applied for ${applied}${opening}`}>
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
      <Field label="Gender" required error={errors.gender}>
        <Select {...field('gender')}>
          <option value="">Select gender</option>
          <option value="female">Female</option>
          <option value="male">Male</option>
          <option value="other">Other</option>
          <option value="prefer_not_to_say">Prefer not to say</option>
        </Select>
      </Field>
      <Field label="Date of birth" error={errors.dateOfBirth} hint="From application">
        <TextInput type="date" {...field('dateOfBirth')} max={toUtcDateKey()} />
      </Field>
      <Field label="Admission number" error={errors.admissionNumber} hint="Optional">
        <TextInput {...field('admissionNumber')} autoComplete="off" />
      </Field>
      <Field label="Roll number" error={errors.rollNo} hint="Optional">
        <TextInput
          {...field('rollNo')}
          placeholder={nextRollNumber && `Next free: ${nextRollNumber}`}
          autoComplete="off"
        />
      </Field>
    </FormGrid>
  )
}
