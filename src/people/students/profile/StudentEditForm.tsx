import type { StudentDetailItem } from '../../../data/students.ts'
import { Field } from '../../../shell/kit/Field.tsx'
import { FormGrid } from '../../../shell/kit/FormGrid.tsx'
import { optionsOf } from '../../../shell/kit/optionsOf.tsx'
import { Select } from '../../../shell/kit/Select.tsx'
import { TextareaInput } from '../../../shell/kit/TextareaInput.tsx'
import { TextInput } from '../../../shell/kit/TextInput.tsx'
import { ProfileForm } from '../../ProfileForm.tsx'
import { ACCESS_OPTIONS } from '../../portalAccess.tsx'
import type { StudentUpdateInput } from '../../studentWrites.ts'
import { changesOf, editFormOf, editRefusal } from './studentEditForm.ts'

interface StudentEditFormProps {
  id: string
  student: StudentDetailItem
  onSave: (changes: StudentUpdateInput) => void
}

export function StudentEditForm({ id, student, onSave }: StudentEditFormProps) {
  return (
    <ProfileForm
      id={id}
      label="Student profile"
      title={student.name}
      hint="Student profile"
      record={editFormOf(student)}
      refusalOf={editRefusal}
      onSave={(form) => onSave(changesOf(form))}
    >
      {({ field }) => (
        <>
          <FormGrid>
            <Field label="First name" required>
              <TextInput {...field('firstName')} />
            </Field>
            <Field label="Surname" required>
              <TextInput {...field('surname')} />
            </Field>
            <Field label="Class">
              <TextInput {...field('classLabel')} />
            </Field>
            <Field label="Section">
              <TextInput {...field('sectionLabel')} />
            </Field>
            <Field label="Roll no.">
              <TextInput {...field('rollNo')} />
            </Field>
            <Field label="Admission number">
              <TextInput {...field('admissionNumber')} />
            </Field>
            <Field label="Gender">
              <Select {...field('gender')}>{options('female', 'male', 'other', 'prefer_not_to_say')}</Select>
            </Field>
            <Field label="Date of birth">
              <TextInput type="date" {...field('dateOfBirth')} />
            </Field>
            <Field label="Enrollment status">
              <Select {...field('status')}>{options('active', 'at-risk', 'watch', 'inactive', 'graduated')}</Select>
            </Field>
            <Field label="Access status">
              <Select {...field('accessStatus')}>{optionsOf(ACCESS_OPTIONS)}</Select>
            </Field>
            <Field label="House">
              <TextInput {...field('house')} />
            </Field>
            <Field label="Blood group">
              <TextInput {...field('bloodGroup')} />
            </Field>
            <Field label="Emergency contact">
              <TextInput {...field('emergencyContact')} />
            </Field>
          </FormGrid>
          <Field label="Address" required>
            <TextareaInput {...field('address')} />
          </Field>
        </>
      )}
    </ProfileForm>
  )
}

const options = (...values: string[]) =>
  optionsOf(values.map((value) => ({ value, label: value.replaceAll('_', ' ') })))
