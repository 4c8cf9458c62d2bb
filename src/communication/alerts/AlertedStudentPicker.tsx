import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useLinkableStudents } from '../../people/students/linkableStudents.ts'
import { StudentLinkPicker } from '../../people/students/StudentLinkPicker.tsx'

const HAVE_LEFT = new Set(['inactive', 'graduated'])

interface AlertedStudentPickerProps {
  instituteId: Uuid
  /** Id of the selected student; "" for none. */
  value: string
  error: string | false | null | undefined
  onChange: (studentId: string) => void
}

/** Selects a student. Students who have left the school are excluded. */
export function AlertedStudentPicker(props: AlertedStudentPickerProps) {
  const { students } = useLinkableStudents(props.instituteId)
  const excludeIds = useMemo(
    () => students.filter(({ status }) => HAVE_LEFT.has(status)).map(({ id }) => id),
    [students],
  )
  return <StudentLinkPicker {...props} required takesFocus excludeIds={excludeIds} />
}
