import { useMutation, useQueryClient } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { StudentListItem } from '../../data/students.ts'
import { ConfirmDialog } from '../../shell/kit/ConfirmDialog.tsx'
import { useFailureToast } from '../../shell/toast/useFailureToast.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import { deleteStudent, refreshStudents } from '../studentWrites.ts'

interface DeleteStudentDialogProps {
  student: Pick<StudentListItem, 'id' | 'name'>
  instituteId: Uuid
  onClose: () => void
  /** The way off the student's own page, taken before the screens read again. */
  leavePage?: () => Promise<void>
  /** What follows from it, where a page says it in other words. */
  children?: ReactNode
}

export function DeleteStudentDialog({ student, instituteId, onClose, leavePage, children }: DeleteStudentDialogProps) {
  const cache = useQueryClient()
  const toast = useToast()
  const toastFailure = useFailureToast()
  const remove = useMutation({
    mutationFn: () => deleteStudent(student.id),
    async onSuccess() {
      onClose()
      toast('Student deleted')
      await leavePage?.()
      void refreshStudents(cache, instituteId)
    },
    onError(error) {
      if (toastFailure(error, 'Failed to delete student')) onClose()
    },
  })

  return (
    <ConfirmDialog
      danger
      title="Delete student?"
      subtitle={!children && `This will move ${student.name} (${student.id}) to the Recycle Bin for 90 days.`}
      confirmLabel="Delete student"
      busy={remove.isPending}
      onConfirm={() => remove.mutate()}
      onClose={onClose}
    >
      {children ??
        'Parent link and Harbelle account data for this student will leave the directory until restored from Recycle Bin.'}
    </ConfirmDialog>
  )
}
