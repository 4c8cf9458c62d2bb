import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { toUtcDateKey } from '../../core/format/dates.ts'
import { DateField } from '../../shell/kit/DateField.tsx'
import { Field } from '../../shell/kit/Field.tsx'
import { FormDialog } from '../../shell/kit/FormDialog.tsx'
import { FormGrid } from '../../shell/kit/FormGrid.tsx'
import { optionsOf } from '../../shell/kit/optionsOf.tsx'
import { Select } from '../../shell/kit/Select.tsx'
import { TextInput } from '../../shell/kit/TextInput.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import { useWrite } from '../../shell/useWrite.ts'
import { createEnrollment, refreshEnrollments } from '../enrollmentWrites.ts'
import { StudentLinkPicker } from '../students/StudentLinkPicker.tsx'
import type { SectionChoice } from './roster.ts'
import { useNextRollNumber } from './useNextRollNumber.ts'

interface EnrollDialogProps {
  instituteId: Uuid
  academicYearId: Uuid
  sections: SectionChoice[]
  /** Chosen at first; "" for none. */
  sectionId: Uuid
  onClose: () => void
}

export function EnrollDialog({ instituteId, academicYearId, sections, onClose, ...initial }: EnrollDialogProps) {
  const toast = useToast()
  const { busy, write } = useWrite(refreshEnrollments)
  const [studentId, setStudentId] = useState('')
  const [sectionId, setSectionId] = useState(initial.sectionId)
  const [enrolledOn, setEnrolledOn] = useState(toUtcDateKey)
  /** Null: the suggested one. */
  const [typedRollNo, setTypedRollNo] = useState<string | null>(null)

  const suggestion = useNextRollNumber(instituteId, academicYearId, sectionId)
  const rollNo = typedRollNo ?? suggestion

  function enroll() {
    const section = sections.find(({ value }) => value === sectionId)
    if (!section || !studentId || !rollNo.trim()) {
      toast('Student, section, and roll number are required')
      return
    }
    const { classId } = section
    const place = { instituteId, academicYearId, classId, sectionId }
    void write(() => createEnrollment({ ...place, studentId, rollNo: rollNo.trim(), enrolledOn, status: 'active' }), {
      done: 'Student enrolled',
      failed: 'Failed to enroll student',
      close: onClose,
    })
  }

  return (
    <FormDialog
      title="Enroll student"
      subtitle="Assign a student to a class section for the selected academic year"
      submitLabel={busy ? 'Saving…' : 'Enroll'}
      busy={busy}
      onSubmit={enroll}
      onClose={onClose}
    >
      <StudentLinkPicker takesFocus instituteId={instituteId} value={studentId} onChange={setStudentId} />
      <Field label="Section">
        <Select
          value={sectionId}
          onChange={({ target }) => {
            setSectionId(target.value)
            setTypedRollNo(null)
          }}
        >
          <option value="">Select section…</option>
          {optionsOf(sections)}
        </Select>
      </Field>
      <FormGrid>
        <Field label="Roll number">
          <TextInput value={rollNo} onChange={({ target }) => setTypedRollNo(target.value)} />
        </Field>
        <Field label="Enrolled on">
          <DateField value={enrolledOn} onChange={({ target }) => setEnrolledOn(target.value)} />
        </Field>
      </FormGrid>
    </FormDialog>
  )
}
