import { useState } from 'react'
import type { EnrollmentListItem, EnrollmentStatus } from '../../data/enrollments.ts'
import { Field } from '../../shell/kit/Field.tsx'
import { FormDialog } from '../../shell/kit/FormDialog.tsx'
import { optionsOf } from '../../shell/kit/optionsOf.tsx'
import { Select } from '../../shell/kit/Select.tsx'
import { TextInput } from '../../shell/kit/TextInput.tsx'
import { useWrite } from '../../shell/useWrite.ts'
import { refreshEnrollments, updateEnrollment } from '../enrollmentWrites.ts'
import { ENROLLMENT_STATUS_OPTIONS, type SectionChoice } from './roster.ts'

interface EditEnrollmentDialogProps {
  enrollment: EnrollmentListItem
  sections: SectionChoice[]
  onClose: () => void
}

export function EditEnrollmentDialog({ enrollment, sections, onClose }: EditEnrollmentDialogProps) {
  const { busy, write } = useWrite(refreshEnrollments)
  const [rollNo, setRollNo] = useState(enrollment.rollNo)
  const [sectionId, setSectionId] = useState(enrollment.sectionId)
  const [status, setStatus] = useState(enrollment.status)

  function submit() {
    const classId = sections.find(({ value }) => value === sectionId)?.classId
    void write(() => updateEnrollment(enrollment.id, { rollNo: rollNo.trim(), status, sectionId, classId }), {
      done: 'Enrollment updated',
      failed: 'Failed to update enrollment',
      close: onClose,
    })
  }

  return (
    <FormDialog
      title={enrollment.studentName || 'Enrollment'}
      subtitle="Update roll number, section transfer, or lifecycle status"
      submitLabel={busy ? 'Saving…' : 'Save changes'}
      busy={busy}
      onSubmit={submit}
      onClose={onClose}
    >
      <Field label="Roll number">
        <TextInput value={rollNo} onChange={({ target }) => setRollNo(target.value)} />
      </Field>
      <Field label="Section">
        <Select value={sectionId} onChange={({ target }) => setSectionId(target.value)}>
          {optionsOf(sections)}
        </Select>
      </Field>
      <Field label="Status">
        <Select value={status} onChange={({ target }) => setStatus(target.value as EnrollmentStatus)}>
          {optionsOf(ENROLLMENT_STATUS_OPTIONS)}
        </Select>
      </Field>
    </FormDialog>
  )
}
