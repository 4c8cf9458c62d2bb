import type { ReactNode } from 'react'
import type { StudentListItem } from '../../data/students.ts'
import { ConfirmWriteDialog } from '../../shell/ConfirmWriteDialog.tsx'
import { deleteStudent } from '../studentWrites.ts'

interface DeleteStudentDialogProps {
  student: Pick<StudentListItem, 'id'>
  subtitle?: string
  /** What follows from it. */
  children: ReactNode
  onClose: () => void
  /** From a page about this student, which leaves before the screens read again. */
  onDeleted?: () => unknown
}

export function DeleteStudentDialog({ student, onDeleted, ...dialog }: DeleteStudentDialogProps) {
  return (
    <ConfirmWriteDialog
      {...dialog}
      danger
      title="Delete student?"
      confirmLabel="Delete student"
      send={() => deleteStudent(student.id)}
      changes={['students']}
      done="Student deleted"
      failed="Failed to delete student"
      close={onDeleted}
    />
  )
}
