import { type FormEvent, useState } from 'react'
import type { StudentDetailItem } from '../../../data/students.ts'
import { LeaveWarning } from '../../../shell/LeaveWarning.tsx'
import { Card } from '../../../shell/kit/Card.tsx'
import { CardBody } from '../../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../../shell/kit/CardHeader.tsx'
import { Field } from '../../../shell/kit/Field.tsx'
import { FormError } from '../../../shell/kit/FormError.tsx'
import { FormGrid } from '../../../shell/kit/FormGrid.tsx'
import { fieldsOf } from '../../../shell/kit/fieldsOf.ts'
import { Select } from '../../../shell/kit/Select.tsx'
import { TextareaInput } from '../../../shell/kit/TextareaInput.tsx'
import { takeFocus } from '../../../shell/kit/takeFocus.ts'
import { TextInput } from '../../../shell/kit/TextInput.tsx'
import { changesOf, editFormOf, editRefusal } from './studentEditForm.ts'
import type { StudentUpdateInput } from '../../studentWrites.ts'

interface StudentEditFormProps {
  /** For the buttons, which stand outside the form. */
  id: string
  student: StudentDetailItem
  onSave: (changes: StudentUpdateInput) => void
}

export function StudentEditForm({ id, student, onSave }: StudentEditFormProps) {
  const [before] = useState(() => editFormOf(student))
  const [form, setForm] = useState(before)
  const [error, setError] = useState<string | null>(null)
  const field = fieldsOf(form, (change) => setForm((current) => ({ ...current, ...change })))

  function submit(event: FormEvent<HTMLFormElement>) {
    event.preventDefault()
    const refusal = editRefusal(form)
    setError(refusal)
    // The reason stands above the first field, the button on phones below the last one.
    if (refusal) event.currentTarget.scrollIntoView()
    else onSave(changesOf(form))
  }

  return (
    <form id={id} aria-label="Student profile" data-swipe-nav-ignore className="tv-page-stack" onSubmit={submit}>
      {form !== before && <LeaveWarning />}
      <FormError>{error}</FormError>
      <Card>
        <CardHeader title={student.name} hint="Student profile" />
        <CardBody>
          <FormGrid>
            <Field label="First name" required>
              <TextInput {...field('firstName')} ref={takeFocus} />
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
              <Select fieldSize="md" {...field('gender')}>
                {options('female', 'male', 'other', 'prefer_not_to_say')}
              </Select>
            </Field>
            <Field label="Date of birth">
              <TextInput type="date" {...field('dateOfBirth')} />
            </Field>
            <Field label="Enrollment status">
              <Select fieldSize="md" {...field('status')}>
                {options('active', 'at-risk', 'watch', 'inactive', 'graduated')}
              </Select>
            </Field>
            <Field label="Access status">
              <Select fieldSize="md" {...field('accessStatus')}>
                {options('active', 'hold', 'suspended')}
              </Select>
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
            <Field label="Address" required className="tv-student-profile__wide">
              <TextareaInput {...field('address')} />
            </Field>
          </FormGrid>
        </CardBody>
      </Card>
    </form>
  )
}

const options = (...values: string[]) =>
  values.map((value) => (
    <option key={value} value={value}>
      {value.replaceAll('_', ' ')}
    </option>
  ))
