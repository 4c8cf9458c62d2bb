import type { ReactNode } from 'react'
import type { StudentListItem } from '../../data/students.ts'
import { ConfirmDialog } from '../../shell/kit/ConfirmDialog.tsx'
import { useWrite } from '../../shell/useWrite.ts'
import { deleteStudent, refreshStudents } from '../studentWrites.ts'

interface DeleteStudentDialogProps {
  student: Pick<StudentListItem, 'id'>
  subtitle?: string
  /** What follows from it. */
  children: ReactNode
  onClose: () => void
  /** From a page about this student, which leaves before the screens read again. */
  onDeleted?: () => unknown
}

export function DeleteStudentDialog({ student, onClose, onDeleted = onClose, ...texts }: DeleteStudentDialogProps) {
  const { busy, write } = useWrite(refreshStudents)
  const remove = () =>
    write(() => deleteStudent(student.id), {
      done: 'Student deleted',
      failed: 'Failed to delete student',
      close: onDeleted,
    })
  return (
    <ConfirmDialog
      {...texts}
      danger
      title="Delete student?"
      confirmLabel="Delete student"
      busy={busy}
      onConfirm={() => void remove()}
      onClose={onClose}
    />
  )
}
