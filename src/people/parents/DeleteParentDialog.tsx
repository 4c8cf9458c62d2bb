import type { ReactNode } from 'react'
import type { ParentListItem } from '../../data/parents.ts'
import { ConfirmWriteDialog } from '../../shell/ConfirmWriteDialog.tsx'
import { deleteParent } from '../parentWrites.ts'

interface DeleteParentDialogProps {
  parent: Pick<ParentListItem, 'id'>
  subtitle: string
  /** What follows from it. */
  children: ReactNode
  onClose: () => void
  /** From a page about this parent, which leaves before the screens read again. */
  onDeleted?: () => unknown
}

export function DeleteParentDialog({ parent, onDeleted, ...dialog }: DeleteParentDialogProps) {
  return (
    <ConfirmWriteDialog
      {...dialog}
      danger
      title="Delete parent account?"
      confirmLabel="Delete parent"
      send={() => deleteParent(parent.id)}
      changes={['parents']}
      done="Parent deleted"
      failed="Failed to delete parent"
      close={onDeleted}
    />
  )
}
