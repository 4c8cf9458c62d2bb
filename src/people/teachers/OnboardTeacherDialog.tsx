import type { Dispatch, SetStateAction } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { toUtcDateKey } from '../../core/format/dates.ts'
import { ChoiceTiles } from '../../shell/kit/ChoiceTiles.tsx'
import { Field } from '../../shell/kit/Field.tsx'
import { FormDialog } from '../../shell/kit/FormDialog.tsx'
import { FormGrid } from '../../shell/kit/FormGrid.tsx'
import { fieldsOf } from '../../shell/kit/fieldsOf.ts'
import { optionsOf } from '../../shell/kit/optionsOf.tsx'
import { Select } from '../../shell/kit/Select.tsx'
import { TextInput } from '../../shell/kit/TextInput.tsx'
import { takeFocus } from '../../shell/kit/takeFocus.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import { useWrite } from '../../shell/useWrite.ts'
import { PhoneInput } from '../PhoneInput.tsx'
import { createTeacher, refreshTeachers } from '../teacherWrites.ts'
import { HomeroomField } from './HomeroomField.tsx'
import {
  BLANK_ONBOARDING_FORM,
  isNamed,
  newTeacher,
  type OnboardingForm,
  onboardingRefusal,
  teachesSubjects,
} from './onboardingForm.ts'
import { TEACHER_ROLE_OPTIONS } from './teacherWording.ts'
import { useTeacherChoices } from './useTeacherChoices.ts'

interface OnboardTeacherDialogProps {
  instituteId: Uuid
  /** Kept by the page: who closes the dialog to look something up finds the form as it was. */
  form: OnboardingForm
  setForm: Dispatch<SetStateAction<OnboardingForm>>
  onClose: () => void
}

export function OnboardTeacherDialog({ instituteId, form, setForm, onClose }: OnboardTeacherDialogProps) {
  const toast = useToast()
  const choices = useTeacherChoices(instituteId)
  const change = (fields: Partial<OnboardingForm>) => setForm((before) => ({ ...before, ...fields }))
  const field = fieldsOf(form, change)
  const hasSubjects = teachesSubjects(form.role)
  const { busy, write } = useWrite(refreshTeachers)

  async function onboard() {
    const refusal = onboardingRefusal(form, choices)
    if (refusal) return toast(refusal, 'error')
    const teacher = newTeacher(form, choices, instituteId)
    await write(() => createTeacher(teacher), {
      done({ displayName, assignmentIds }) {
        const links = (assignmentIds ?? teacher.assignments ?? []).length
        return `${displayName} onboarded · ${counted(links, 'class link')} ready for Harbelle`
      },
      failed: 'Failed to create teacher',
      close() {
        setForm(BLANK_ONBOARDING_FORM)
        onClose()
      },
    })
  }

  return (
    <FormDialog
      size="lg"
      title="Onboard teacher"
      subtitle="Creates teacher, subject↔class links, and class-teacher status for Harbelle"
      submitLabel="Onboard"
      busy={busy}
      disabled={!isNamed(form)}
      onSubmit={() => void onboard()}
      onClose={onClose}
    >
      <FormGrid>
        <Field label="Name" required>
          <TextInput {...field('name')} ref={takeFocus} placeholder="Anita" autoComplete="off" />
        </Field>
        <Field label="Surname" required>
          <TextInput {...field('surname')} placeholder="Menon" autoComplete="off" />
        </Field>
        <Field label="Teacher role" required hint="Both Roles will enable role switching in Harbelle later">
          <Select {...field('role')}>{optionsOf(TEACHER_ROLE_OPTIONS)}</Select>
        </Field>
        <Field label="Email">
          <TextInput type="email" {...field('email')} placeholder="anita.menon@school.example" autoComplete="off" />
        </Field>
        <Field label="Mobile number" required hint="Used for Harbelle OTP sign-in">
          <PhoneInput value={form.phone} onChange={(phone) => change({ phone })} placeholder="98450 12345" />
        </Field>
        <Field label="Date of birth">
          <TextInput type="date" {...field('dateOfBirth')} max={toUtcDateKey()} />
        </Field>
      </FormGrid>
      <ChoiceTiles
        label="Subjects this teacher teaches"
        required={hasSubjects}
        hint={
          hasSubjects
            ? 'Pick subjects only — class teacher is separate below'
            : 'Subject assignment is available for Subject Teacher or Both Roles'
        }
        options={
          hasSubjects ? choices.subjects.map(({ id, name, code }) => ({ value: id, label: name, hint: code })) : []
        }
        empty={
          hasSubjects
            ? 'No active subjects found. Create subjects first.'
            : 'Choose Subject Teacher or Both Roles to assign subjects.'
        }
        chosen={form.subjectIds}
        onChange={(subjectIds) => change({ subjectIds })}
      />
      <ChoiceTiles
        label="Subject classes / sections"
        required={hasSubjects && form.subjectIds.length > 0}
        hint="Where they teach those subjects (not the same as class teacher)"
        options={choices.sections.map(({ sectionId, label }) => ({ value: sectionId, label }))}
        empty="No active sections found. Create classes first."
        chosen={form.sectionIds}
        onChange={(sectionIds) => change({ sectionIds })}
      />
      <FormGrid>
        <HomeroomField
          hint="One home class only — independent of subject teaching above"
          sections={choices.sections}
          value={form.homeroomId}
          onChange={(homeroomId) => change({ homeroomId })}
          takenNote="has a class teacher"
        />
        <Field label="Portal access">
          <Select {...field('portalAccess')}>
            <option>Faculty + Grading</option>
            <option>Faculty only</option>
          </Select>
        </Field>
      </FormGrid>
    </FormDialog>
  )
}
