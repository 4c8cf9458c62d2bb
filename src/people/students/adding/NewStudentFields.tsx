import type { Uuid } from '../../../core/api/wireTypes.ts'
import { counted } from '../../../core/format/counted.ts'
import { toUtcDateKey } from '../../../core/format/dates.ts'
import type { ClassOption } from '../../../data/classes/classOptions.ts'
import type { FormOf } from '../../../shell/form/useForm.ts'
import { DateField } from '../../../shell/kit/dates/DateField.tsx'
import { Field } from '../../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../../shell/kit/fields/FormGrid.tsx'
import { optionsOf } from '../../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../../shell/kit/fields/Select.tsx'
import { TextInput } from '../../../shell/kit/fields/TextInput.tsx'
import { takeFocus } from '../../../shell/kit/panels/takeFocus.ts'
import { RollNumberInput } from '../../enrollments/RollNumberInput.tsx'
import { GENDER_OPTIONS } from '../studentWording.ts'
import { type AddStudentForm, withPlace } from './addStudentForm.ts'

interface NewStudentFieldsProps {
  instituteId: Uuid
  classOptions: ClassOption[]
  form: FormOf<AddStudentForm>
}

export function NewStudentFields({ instituteId, classOptions, form }: NewStudentFieldsProps) {
  const { values, change, field, errors } = form
  const level = classOptions.find(({ value }) => value === values.className)
  const sections = level?.sections ?? []
  const place = sections.find(({ value }) => value === values.section)
  return (
    <FormGrid>
      <Field label="First name" required error={errors.firstName}>
        <TextInput {...field('firstName')} ref={takeFocus} autoComplete="off" />
      </Field>
      <Field label="Surname" required error={errors.surname}>
        <TextInput {...field('surname')} autoComplete="off" />
      </Field>
      <Field
        label="Class"
        required
        error={errors.className}
        hint={`${counted(classOptions.length, 'class', 'classes')} from this institute`}
      >
        <Select
          value={values.className}
          onChange={({ target }) => change((now) => withPlace({ ...now, className: target.value }, classOptions))}
        >
          {optionsOf(classOptions)}
        </Select>
      </Field>
      <Field
        label="Section"
        required
        error={errors.section}
        hint={
          sections.length > 0
            ? `${counted(sections.length, 'section')} in selected class`
            : level
              ? 'Selected class has no sections yet'
              : 'Select class first'
        }
      >
        <Select {...field('section')} disabled={sections.length === 0}>
          {sections.length === 0 && <option value="">No sections available</option>}
          {optionsOf(sections)}
        </Select>
      </Field>
      <Field label="Gender" required error={errors.gender}>
        <Select {...field('gender')}>
          <option value="">Select gender</option>
          {optionsOf(GENDER_OPTIONS)}
        </Select>
      </Field>
      <Field label="Date of birth" error={errors.dateOfBirth} hint="Optional">
        <DateField {...field('dateOfBirth')} max={toUtcDateKey()} />
      </Field>
      <Field label="Admission number" error={errors.admissionNumber} hint="Optional · student ID is generated if blank">
        <TextInput {...field('admissionNumber')} placeholder="ADM-2026-001" autoComplete="off" />
      </Field>
      <Field
        label="Roll number"
        required
        error={errors.rollNo}
        hint="Required · places the student on the class & section roster"
      >
        <RollNumberInput {...field('rollNo')} instituteId={instituteId} place={place} />
      </Field>
    </FormGrid>
  )
}
