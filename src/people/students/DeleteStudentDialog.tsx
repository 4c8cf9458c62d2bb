import type { ReactNode } from 'react'
import { getApiRolePermission } from '../../core/access/permissions.ts'
import { isPageOpen } from '../../core/pages/openPages.ts'
import type { StudentListItem } from '../../data/people/students.ts'
import type { ToastLink } from '../../shell/toast/ToastCard.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import { ConfirmWriteDialog } from '../../shell/writes/ConfirmWriteDialog.tsx'
import { deleteStudent } from '../studentWrites.ts'

const WHO_RESTORES = 'Your principal or administrator can restore the student from the Recycle Bin.'

/**
 * Links to the Recycle Bin, or to the switch that enables its page (off by default). Undefined if the role allows
 * neither.
 */
function recycleBinLink(): ToastLink | undefined {
  if (isPageOpen('/storage')) return { label: 'Open the Recycle Bin', to: '/storage', hash: 'recycle' }
  const maySwitchOn = getApiRolePermission('/storage') !== 'none' && getApiRolePermission('/modules') === 'full'
  return maySwitchOn ? { label: 'Switch on the Recycle Bin', to: '/modules', hash: 'storage' } : undefined
}

interface DeleteStudentDialogProps {
  student: Pick<StudentListItem, 'id'>
  subtitle?: string
  /** Describes the consequences of deleting. */
  children: ReactNode
  onClose: () => void
  /** Lets the student's own page navigate away before the queries refetch. */
  onDeleted?: () => unknown
}

export function DeleteStudentDialog({ student, onDeleted, children, ...dialog }: DeleteStudentDialogProps) {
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
    >
      {children} Fees already paid do not count as collected until the student is restored.
    </ConfirmWriteDialog>
  )
}
