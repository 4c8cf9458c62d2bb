import type { ReactNode } from 'react'
import type { ParentListItem } from '../../data/parents.ts'
import { ConfirmDialog } from '../../shell/kit/ConfirmDialog.tsx'
import { deleteParent } from '../parentWrites.ts'
import { useParentWrite } from './useParentWrite.ts'

interface DeleteParentDialogProps {
  parent: Pick<ParentListItem, 'id' | 'name'>
  subtitle: string
  /** What else there is to know. */
  children?: ReactNode
  onClose: () => void
  /** From a page that is about this parent. */
  leavePage?: () => Promise<void>
}

export function DeleteParentDialog({ parent, subtitle, children, onClose, leavePage }: DeleteParentDialogProps) {
  const { busy, write } = useParentWrite()

  const remove = () =>
    write(() => deleteParent(parent.id), {
      done: 'Parent deleted',
      failed: 'Failed to delete parent',
      close() {
        onClose()
        return leavePage?.()
      },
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
