import type { ReactNode } from 'react'
import { getApiRolePermission } from '../../core/access/permissions.ts'
import { isPageOpen } from '../../core/openPages.ts'
import type { StudentListItem } from '../../data/students.ts'
import { ConfirmWriteDialog } from '../../shell/ConfirmWriteDialog.tsx'
import type { ToastLink } from '../../shell/toast/ToastCard.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import { deleteStudent } from '../studentWrites.ts'

const WHO_RESTORES = 'Your principal or administrator can restore the student from the Recycle Bin.'

/** Leads to the Recycle Bin, or to the switch of its page, which is off at first. Undefined where the role closes both. */
function recycleBinLink(): ToastLink | undefined {
  if (isPageOpen('/storage')) return { label: 'Open the Recycle Bin', to: '/storage', hash: 'recycle' }
  const maySwitchOn = getApiRolePermission('/storage') !== 'none' && getApiRolePermission('/modules') === 'full'
  return maySwitchOn ? { label: 'Switch on the Recycle Bin', to: '/modules', hash: 'storage' } : undefined
}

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
  const toast = useToast()
  return (
    <ConfirmWriteDialog
      {...dialog}
      danger
      title="Delete student?"
      confirmLabel="Delete student"
      send={() => deleteStudent(student.id)}
      changes={['students']}
      done={() => {
        const link = recycleBinLink()
        toast(link ? 'Student deleted.' : `Student deleted. ${WHO_RESTORES}`, 'success', link)
        return null
      }}
      failed="Failed to delete student"
      close={onDeleted}
    />
  )
}
