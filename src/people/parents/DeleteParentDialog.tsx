import type { ReactNode } from 'react'
import type { ParentListItem } from '../../data/parents.ts'
import { ConfirmDialog } from '../../shell/kit/ConfirmDialog.tsx'
import { useWrite } from '../../shell/useWrite.ts'
import { deleteParent, refreshParents } from '../parentWrites.ts'

interface DeleteParentDialogProps {
  parent: Pick<ParentListItem, 'id'>
  subtitle: string
  /** What else there is to know. */
  children?: ReactNode
  onClose: () => void
  /** From a page about this parent, which leaves before the screens read again. */
  onDeleted?: () => unknown
}

export function DeleteParentDialog({
  parent,
  subtitle,
  children,
  onClose,
  onDeleted = onClose,
}: DeleteParentDialogProps) {
  const { busy, write } = useWrite(refreshParents)
  const remove = () =>
    write(() => deleteParent(parent.id), {
      done: 'Parent deleted',
      failed: 'Failed to delete parent',
      close: onDeleted,
    })
  return (
    <ConfirmDialog
      danger
      title="Delete parent account?"
      subtitle={subtitle}
      confirmLabel="Delete parent"
      busy={busy}
      onConfirm={() => void remove()}
      onClose={onClose}
    >
      Linked student records will remain available; only this parent account and its links are removed.{children}
    </ConfirmDialog>
  )
}
