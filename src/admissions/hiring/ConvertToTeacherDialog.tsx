import { useQueryClient } from '@tanstack/react-query'
import { UserPlus } from 'lucide-react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { toUtcDateKey } from '../../core/format/dates.ts'
import {
  type CareerListItem,
  careersQuery,
  careersStatusToStage,
  listCareerApplications,
} from '../../data/admissions/careers.ts'
import { showRow } from '../../data/showRow.ts'
import { PhoneInput } from '../../people/PhoneInput.tsx'
import { TEACHER_ROLE_OPTIONS } from '../../people/teachers/teacherWording.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { DateField } from '../../shell/kit/dates/DateField.tsx'
import { Checkbox } from '../../shell/kit/fields/Checkbox.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { convertCareerApplicationToTeacher } from './careerWrites.ts'
import { departmentFromJobTitle, type HiringForm, hiringErrors, hiringForm } from './hiringForm.ts'

interface ConvertToTeacherDialogProps {
  instituteId: Uuid
  application: CareerListItem
  onClose: () => void
}

/** Converts an approved candidate to a teacher. Render it only while it is open. */
export function ConvertToTeacherDialog({ instituteId, application, onClose }: ConvertToTeacherDialogProps) {
  const cache = useQueryClient()
  const { id, name, role } = application

  /** Throws if a colleague has hired the candidate or changed the decision since the dialog opened. */
  async function checkStillWaits() {
    const newest = await listCareerApplications({ instituteId }).catch(() => [])
    const now = newest.find((each) => each.id === id)
    if (now?.convertedTeacherId) throw new Error(`${name} is already a teacher.`)
    if (now && careersStatusToStage(now.status) !== 'approved') throw new Error(`${name} is no longer approved.`)
  }

  async function send(teacher: HiringForm) {
    await checkStillWaits()
    const hired = await convertCareerApplicationToTeacher(id, { ...teacher, department: departmentFromJobTitle(role) })
    showRow(cache, careersQuery(instituteId), id, { convertedTeacherId: hired.id })
    return hired
  }

  const form = useForm({
    blank: hiringForm(application),
    rules: hiringErrors,
    send,
    changes: ['careers', 'teachers'],
    done: ({ displayName, employeeId, status }) =>
      [`${displayName} hired as teacher`, status === 'pending' && 'Harbelle account pending', employeeId]
        .filter(Boolean)
        .join(' · '),
    failed: 'Failed to convert application to teacher',
    refreshAfterFailure: true,
    onClose,
  })
  const { values, change, field, errors } = form

  return (
    <FormDialog
      form={form}
      size="lg"
      title="Convert to teacher"
      subtitle={`${role} · details filled from the application — edit anything missing`}
      submitLabel={
        <>
          <UserPlus aria-hidden="true" /> Create teacher
        </>
      }
    >
      <FormGrid>
        <Field label="Full name" required error={errors.name}>
          <TextInput {...field('name')} ref={takeFocus} maxLength={200} autoComplete="off" />
        </Field>
        <Field label="Teacher role" required>
          <Select {...field('role')}>{optionsOf(TEACHER_ROLE_OPTIONS)}</Select>
        </Field>
        <Field
          label="Login mobile"
          required={values.createHarbelleAccount}
          error={errors.phone}
          hint="Teachers use this number to sign in"
        >
          <PhoneInput value={values.phone} onChange={(phone) => change({ phone })} />
        </Field>
        <Field label="Email" error={errors.email} hint="Optional contact">
          <TextInput type="email" {...field('email')} autoComplete="off" />
        </Field>
        <Field label="Qualification">
          <TextInput {...field('qualification')} autoComplete="off" />
        </Field>
        <Field label="Date of birth" error={errors.dateOfBirth}>
          <DateField {...field('dateOfBirth')} max={toUtcDateKey()} />
        </Field>
        <Field label="Employee ID" error={errors.employeeId} hint="Optional · auto-generated if blank">
          <TextInput {...field('employeeId')} placeholder="EMP-1100" autoComplete="off" />
        </Field>
      </FormGrid>
      <Checkbox
        label="Create Teacher Harbelle account"
        hint="Teachers sign in with mobile number only. Phone is mandatory when enabled."
        checked={values.createHarbelleAccount}
        onChange={(createHarbelleAccount) => change({ createHarbelleAccount })}
      />
    </FormDialog>
  )
}
