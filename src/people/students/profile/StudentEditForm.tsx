import { toUtcDateKey } from '../../../core/format/dates.ts'
import type { StudentDetailItem } from '../../../data/people/students.ts'
import { PageForm } from '../../../shell/form/PageForm.tsx'
import type { FormOf } from '../../../shell/form/useForm.ts'
import { DateField } from '../../../shell/kit/dates/DateField.tsx'
import { Field } from '../../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../../shell/kit/fields/FormGrid.tsx'
import { optionsOf } from '../../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../../shell/kit/fields/Select.tsx'
import { TextareaInput } from '../../../shell/kit/fields/TextareaInput.tsx'
import { TextInput } from '../../../shell/kit/fields/TextInput.tsx'
import { PageButtonLink } from '../../../shell/links/PageLink.tsx'
import { ACCESS_OPTIONS } from '../../portalAccess.tsx'
import { GENDER_OPTIONS, STUDENT_STATUS_LABELS } from '../studentWording.ts'
import type { StudentEditForm as Values } from './studentEditForm.ts'

interface StudentEditFormProps {
  form: FormOf<Values>
  student: StudentDetailItem
}

export function StudentEditForm({ form, student }: StudentEditFormProps) {
  const { field, errors } = form
  return (
    <PageForm form={form} label="Student profile" title={student.name} hint="Student profile">
      <PlaceInClass student={student} />
      <FormGrid>
        <Field label="First name" required error={errors.firstName}>
          <TextInput {...field('firstName')} />
        </Field>
        <Field label="Surname" required error={errors.surname}>
          <TextInput {...field('surname')} />
        </Field>
        <Field label="Admission number" error={errors.admissionNumber}>
          <TextInput {...field('admissionNumber')} />
        </Field>
        <Field label="Gender">
          <Select {...field('gender')}>{optionsOf(GENDER_OPTIONS)}</Select>
        </Field>
        <Field label="Date of birth" error={errors.dateOfBirth}>
          <DateField {...field('dateOfBirth')} max={toUtcDateKey()} />
        </Field>
        <Field label="Enrollment status">
          <Select {...field('status')}>{STATUS_OPTIONS}</Select>
        </Field>
        <Field label="Access status">
          <Select {...field('accessStatus')}>{optionsOf(ACCESS_OPTIONS)}</Select>
        </Field>
        <Field label="House" error={errors.house}>
          <TextInput {...field('house')} />
        </Field>
        <Field label="Blood group" error={errors.bloodGroup}>
          <TextInput {...field('bloodGroup')} />
        </Field>
        <Field label="Emergency contact" error={errors.emergencyContact}>
          <TextInput {...field('emergencyContact')} />
        </Field>
      </FormGrid>
      <Field label="Address" required error={errors.address}>
        <TextareaInput {...field('address')} />
      </Field>
    </PageForm>
  )
}

const STATUS_OPTIONS = optionsOf(Object.entries(STUDENT_STATUS_LABELS).map(([value, label]) => ({ value, label })))

/** Class, section and roll number are read-only here, because they belong to the enrollment. */
function PlaceInClass({ student }: { student: StudentDetailItem }) {
  const { classLabel, sectionLabel, rollNo } = student
  const place = [classLabel, sectionLabel && `Section ${sectionLabel}`, rollNo && `Roll no. ${rollNo}`]
  return (
    <div className="tv-row tv-row--between">
      <p>{place.filter(Boolean).join(' · ') || 'Not enrolled in a class'}</p>
      <PageButtonLink to="/enrollments" search={{ q: student.name }} size="sm">
        Change in enrollments
      </PageButtonLink>
    </div>
  )
}
