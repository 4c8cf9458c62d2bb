import { useState } from 'react'
import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import type { EnrollmentListItem } from '../../data/academics/enrollments.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { updateEnrollment } from '../enrollmentWrites.ts'
import { RollNumberInput } from './RollNumberInput.tsx'
import { ENROLLMENT_STATUS_OPTIONS, rollNoRefusal, type SectionChoice } from './roster.ts'
import { useNextRollNumber } from './useNextRollNumber.ts'
import { useSeats } from './useSeats.ts'

interface EditEnrollmentDialogProps {
  enrollment: EnrollmentListItem
  sections: SectionChoice[]
  onClose: () => void
}

export function EditEnrollmentDialog({ enrollment, sections, onClose }: EditEnrollmentDialogProps) {
  const { id, instituteId, academicYearId, rollNo, sectionId, status } = enrollment
  const seats = useSeats(instituteId, academicYearId)
  const [newSectionId, setNewSectionId] = useState('')
  const nextRollNumber = useNextRollNumber(instituteId, academicYearId, newSectionId)
  const form = useForm({
    // In another section the current number may be taken, so the next free one is filled in until the user types.
    record: { rollNo: newSectionId ? nextRollNumber : rollNo, sectionId, status },
    rules: (values) => ({
      rollNo: values.rollNo.trim() ? rollNoRefusal(seats, { id, ...values }) : 'Roll number is required.',
    }),
    send: (changes, values) =>
      updateEnrollment(id, {
        ...changes,
        rollNo: values.rollNo === rollNo ? undefined : values.rollNo.trim(),
        classId: sections.find(({ value }) => value === changes.sectionId)?.classId,
      }),
    changes: ['enrollments'],
    done: 'Enrollment updated',
    failed: 'Failed to update enrollment',
    onClose,
  })
  const { values, change, field, errors } = form
  // Keep the current section selectable, even if it is inactive and no longer offered.
  const own = { value: sectionId, label: classSectionLabel(enrollment.classLabel, enrollment.sectionLabel) }
  return (
    <FormDialog
      form={form}
      title={enrollment.studentName || 'Enrollment'}
      subtitle="Update roll number, section transfer, or lifecycle status"
      submitLabel="Save changes"
    >
      <Field label="Roll number" required error={errors.rollNo}>
        <RollNumberInput
          {...field('rollNo')}
          instituteId={instituteId}
          place={{ academicYearId, sectionId: values.sectionId }}
        />
      </Field>
      <Field label="Section">
        <Select
          value={values.sectionId}
          onChange={({ target }) => {
            setNewSectionId(target.value === sectionId ? '' : target.value)
            change({ sectionId: target.value })
          }}
        >
          {optionsOf(sections.some(({ value }) => value === sectionId) ? sections : [own, ...sections])}
        </Select>
      </Field>
      <Field
        label="Status"
        // Saving the enrollment changes neither the bus seat nor the profile.
        hint={
          (status === 'active' && values.status !== 'active' && 'Update the bus seat and the profile separately') ||
          (status === 'graduated' && values.status === 'active' && 'Update the profile separately')
        }
      >
        <Select {...field('status')}>{optionsOf(ENROLLMENT_STATUS_OPTIONS)}</Select>
      </Field>
    </FormDialog>
  )
}
