import { useState } from 'react'
import { isConflictError } from '../../core/api/error.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useClosedYearRefusal } from '../../data/academics/useClosedYearRefusal.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { DateField } from '../../shell/kit/dates/DateField.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { useUtcToday } from '../../shell/useClock.ts'
import { createEnrollment } from '../enrollmentWrites.ts'
import { StudentLinkPicker } from '../students/StudentLinkPicker.tsx'
import { rollNoRefusal, type SectionChoice } from './roster.ts'
import { useNextRollNumber } from './useNextRollNumber.ts'
import { useSeats } from './useSeats.ts'

interface EnrollDialogProps {
  instituteId: Uuid
  academicYearId: Uuid
  sections: SectionChoice[]
  /** Selected initially; "" for none. */
  sectionId: Uuid
  title?: string
  /** Names the section when there is no other to choose. */
  subtitle?: string
  onClose: () => void
}

const ALREADY_ENROLLED =
  'Student is already enrolled in this academic year. To move the student, edit the row in Enrollments.'

export function EnrollDialog({
  instituteId,
  academicYearId,
  sections,
  title = 'Enroll student',
  subtitle,
  onClose,
  ...initial
}: EnrollDialogProps) {
  const refuseClosedYear = useClosedYearRefusal(instituteId, academicYearId)
  const [sectionId, setSectionId] = useState(initial.sectionId)
  const nextRollNumber = useNextRollNumber(instituteId, academicYearId, sectionId)
  const seats = useSeats(instituteId, academicYearId)
  const today = useUtcToday()
  const form = useForm({
    blank: { studentId: '', sectionId, rollNo: nextRollNumber, enrolledOn: today },
    rules: (values) => ({
      studentId: !values.studentId && 'Choose a student.',
      sectionId: !sections.some(({ value }) => value === sectionId) && 'Choose a section.',
      rollNo: values.rollNo.trim() ? rollNoRefusal(seats, values) : 'Roll number is required.',
      enrolledOn: !values.enrolledOn && 'Enter the enrollment date.',
    }),
    async send(values) {
      await refuseClosedYear(academicYearId, subtitle && 'Enroll the student in Enrollments instead.')
      return createEnrollment({
        ...values,
        instituteId,
        academicYearId,
        classId: sections.find(({ value }) => value === sectionId)!.classId,
        rollNo: values.rollNo.trim(),
        status: 'active',
      }).catch((error: unknown) => {
        throw isConflictError(error) ? new Error(ALREADY_ENROLLED) : error
      })
    },
    changes: ['enrollments'],
    done: 'Student enrolled',
    failed: 'Failed to enroll student',
    onClose,
  })
  const { values, change, field, errors } = form

  return (
    <FormDialog
      form={form}
      title={title}
      subtitle={subtitle ?? 'Assign a student to a class section for the selected academic year'}
      submitLabel="Enroll"
    >
      <StudentLinkPicker
        takesFocus
        instituteId={instituteId}
        value={values.studentId}
        onChange={(studentId) => change({ studentId })}
        error={errors.studentId}
      />
      {!subtitle && (
        <Field label="Section" error={errors.sectionId}>
          <Select
            value={sectionId}
            onChange={({ target }) => {
              setSectionId(target.value)
              // A typed number was meant for the previous section: suggest one for the new section.
              change({ rollNo: nextRollNumber })
            }}
          >
            <option value="">Select section…</option>
            {optionsOf(sections)}
          </Select>
        </Field>
      )}
      <FormGrid>
        <Field label="Roll number" error={errors.rollNo}>
          <TextInput {...field('rollNo')} />
        </Field>
        <Field label="Enrolled on" error={errors.enrolledOn}>
          <DateField {...field('enrolledOn')} />
        </Field>
      </FormGrid>
    </FormDialog>
  )
}
