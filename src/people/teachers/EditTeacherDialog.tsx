import { useState } from 'react'
import { toUtcDateKey } from '../../core/format/dates.ts'
import { type TeacherListItem, teacherDtoToListItem } from '../../data/people/teachers.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { DateField } from '../../shell/kit/dates/DateField.tsx'
import { ChoiceTiles } from '../../shell/kit/fields/ChoiceTiles.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { PhoneInput } from '../PhoneInput.tsx'
import { updateTeacher } from '../teacherWrites.ts'
import { HomeroomField } from './HomeroomField.tsx'
import { teachesSubjects } from './onboardingForm.ts'
import { profileErrors, teacherChanges, teacherProfileForm } from './profileForm.ts'
import {
  PORTAL_ACCESS_LABELS,
  TEACHER_ROLE_OPTIONS,
  TEACHER_STATUS_OPTIONS,
  teacherSubtitle,
} from './teacherWording.ts'
import { useTeacherChoices } from './useTeacherChoices.ts'

interface EditTeacherDialogProps {
  teacher: TeacherListItem
  onSaved: (teacher: TeacherListItem) => void
  onCancel: () => void
  onClose: () => void
}

export function EditTeacherDialog({ teacher, onSaved, onCancel, onClose }: EditTeacherDialogProps) {
  const { id, instituteId } = teacher
  const choices = useTeacherChoices(instituteId)
  /** The teacher's subjects and sections when the dialog opened, even if a colleague changes them meanwhile. */
  const [{ subjects, assignedSections }] = useState(teacher)
  const record = teacherProfileForm({ ...teacher, subjects, assignedSections }, choices)
  const form = useForm({
    record,
    rules: (values) => profileErrors(values, record),
    send(changes) {
      const hasTicked = changes.subjects !== undefined || changes.sections !== undefined
      const previous = hasTicked ? { subjects, assignedSectionLabels: assignedSections } : undefined
      return updateTeacher(id, { ...teacherChanges(changes, id, choices), previous })
    },
    changes: ['teachers'],
    done: ({ displayName }) => `${displayName} updated successfully`,
    failed: 'Failed to update teacher',
    onSaved: (saved) => (saved ? onSaved(teacherDtoToListItem(saved)) : onCancel()),
    onClose,
  })
  const { values, change, field, errors } = form

  return (
    <FormDialog
      form={form}
      size="lg"
      title="Edit teacher profile"
      subtitle={teacherSubtitle(teacher)}
      submitLabel="Save changes"
      onCancel={onCancel}
    >
      <FormGrid>
        <Field label="Full name" required error={errors.name}>
          <TextInput {...field('name')} autoComplete="off" />
        </Field>
        <Field label="Teacher role" required hint="Both Roles will enable role switching in Harbelle later">
          <Select {...field('role')}>{optionsOf(TEACHER_ROLE_OPTIONS)}</Select>
        </Field>
        <Field label="Email" error={errors.email}>
          <TextInput type="email" {...field('email')} autoComplete="off" />
        </Field>
        <Field label="Phone" error={errors.phone}>
          <PhoneInput value={values.phone} onChange={(phone) => change({ phone })} />
        </Field>
        <Field label="Date of birth" error={errors.dateOfBirth}>
          <DateField {...field('dateOfBirth')} max={toUtcDateKey()} />
        </Field>
        <Field label="Status">
          <Select {...field('status')}>{optionsOf(TEACHER_STATUS_OPTIONS)}</Select>
        </Field>
        <Field label="Portal access">
          <Select {...field('portalAccess')}>
            {PORTAL_ACCESS_LABELS.map((label) => (
              <option key={label}>{label}</option>
            ))}
          </Select>
        </Field>
        <Field label="Qualification" hint="Degrees & certifications">
          <TextInput {...field('qualification')} autoComplete="off" />
        </Field>
      </FormGrid>
      {teachesSubjects(values.role) ? (
        <Field label="Assigned subjects" hint="Comma-separated subject names">
          <TextInput {...field('subjects')} placeholder="Mathematics, Algebra" autoComplete="off" />
        </Field>
      ) : (
        <Field label="Assigned subjects" hint="Subject assignment is available for Subject Teacher or Both Roles">
          <p className="tv-text-small tv-muted">
            Change the teacher role to Subject Teacher or Both Roles to assign subjects.
          </p>
        </Field>
      )}
      <ChoiceTiles
        label="Assigned classes"
        hint="Select one or more classes from this institute"
        options={choices.sections}
        empty="No active classes are available."
        chosen={values.sections}
        onChange={(sections) => change({ sections })}
      />
      <HomeroomField
        hint="One home class only — separate from subject teaching above"
        sections={choices.sections}
        value={values.homeroomId}
        onChange={(homeroomId) => change({ homeroomId })}
        takenNote="has another class teacher"
        teacherId={id}
      />
      <p className="tv-text-tiny tv-muted">
        Employee ID {teacher.employeeId} · Teacher ID {id} (read-only)
      </p>
    </FormDialog>
  )
}
