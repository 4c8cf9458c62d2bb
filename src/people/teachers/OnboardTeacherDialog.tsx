import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { toUtcDateKey } from '../../core/format/dates.ts'
import { useClosedYearRefusal } from '../../data/academics/useClosedYearRefusal.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { DateField } from '../../shell/kit/dates/DateField.tsx'
import { ChoiceTiles } from '../../shell/kit/fields/ChoiceTiles.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { PhoneInput } from '../PhoneInput.tsx'
import { createTeacher } from '../teacherWrites.ts'
import { HomeroomField } from './HomeroomField.tsx'
import { BLANK_ONBOARDING_FORM, newTeacher, onboardingErrors, teachesSubjects } from './onboardingForm.ts'
import { TEACHER_ROLE_OPTIONS } from './teacherWording.ts'
import { useTeacherChoices } from './useTeacherChoices.ts'

interface OnboardTeacherDialogProps {
  instituteId: Uuid
  onClose: () => void
}

export function OnboardTeacherDialog({ instituteId, onClose }: OnboardTeacherDialogProps) {
  const choices = useTeacherChoices(instituteId)
  const academicYearId = choices.sections[0]?.academicYearId
  const refuseClosedYear = useClosedYearRefusal(instituteId, academicYearId)
  const form = useForm({
    blank: BLANK_ONBOARDING_FORM,
    keptAs: `teacher ${instituteId}`,
    rules: (values) => onboardingErrors(values, choices),
    async send(values) {
      await refuseClosedYear(academicYearId, 'Choose the classes again.')
      const teacher = newTeacher(values, choices, instituteId)
      const { displayName, assignmentIds } = await createTeacher(teacher)
      return { displayName, links: (assignmentIds ?? teacher.assignments ?? []).length }
    },
    changes: ['teachers'],
    done: ({ displayName, links }) => `${displayName} onboarded · ${counted(links, 'class link')} ready for Harbelle`,
    failed: 'Failed to create teacher',
    onClose,
  })
  const { values, change, field, errors } = form
  const hasSubjects = teachesSubjects(values.role)

  return (
    <FormDialog
      form={form}
      size="lg"
      title="Onboard teacher"
      subtitle="Creates teacher, subject↔class links, and class-teacher status for Harbelle"
      submitLabel="Onboard"
    >
      <FormGrid>
        <Field label="Name" required error={errors.name}>
          <TextInput {...field('name')} ref={takeFocus} placeholder="Anita" autoComplete="off" />
        </Field>
        <Field label="Surname" required error={errors.surname}>
          <TextInput {...field('surname')} placeholder="Menon" autoComplete="off" />
        </Field>
        <Field label="Teacher role" required hint="Both Roles will enable role switching in Harbelle later">
          <Select {...field('role')}>{optionsOf(TEACHER_ROLE_OPTIONS)}</Select>
        </Field>
        <Field label="Email" error={errors.email}>
          <TextInput type="email" {...field('email')} placeholder="anita.menon@school.example" autoComplete="off" />
        </Field>
        <Field label="Mobile number" required hint="Used for Harbelle OTP sign-in" error={errors.phone}>
          <PhoneInput value={values.phone} onChange={(phone) => change({ phone })} placeholder="98450 12345" />
        </Field>
        <Field label="Date of birth" error={errors.dateOfBirth}>
          <DateField {...field('dateOfBirth')} max={toUtcDateKey()} />
        </Field>
      </FormGrid>
      <ChoiceTiles
        label="Subjects this teacher teaches"
        required={hasSubjects}
        error={errors.subjectIds}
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
        chosen={values.subjectIds}
        onChange={(subjectIds) => change({ subjectIds })}
      />
      <ChoiceTiles
        label="Subject classes / sections"
        required={hasSubjects && values.subjectIds.length > 0}
        error={errors.sectionIds}
        hint="Where they teach those subjects (not the same as class teacher)"
        options={choices.sections.map(({ sectionId, label }) => ({ value: sectionId, label }))}
        empty="No active sections found. Create classes first."
        chosen={values.sectionIds}
        onChange={(sectionIds) => change({ sectionIds })}
      />
      <FormGrid>
        <HomeroomField
          hint="One home class only — independent of subject teaching above"
          sections={choices.sections}
          value={values.homeroomId}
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
