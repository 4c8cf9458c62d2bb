/*
 * Asks for confirmation before deleting a parent account, then sends the delete and names
 * 'parents' as the changed data. The caller supplies the texts and decides what closing means.
 */
import type { ReactNode } from 'react'
import type { ParentListItem } from '../../data/people/parents.ts'
import { ConfirmWriteDialog } from '../../shell/writes/ConfirmWriteDialog.tsx'
import { deleteParent } from '../parentWrites.ts'

interface DeleteParentDialogProps {
  /**
   * Just the id is needed, so list rows and fuller parent records both fit.
   */
  parent: Pick<ParentListItem, 'id'>
  subtitle: string
  /** Describes the consequences of deleting. */
  children: ReactNode
  onClose: () => void
  /** Lets the parent's own page navigate away before the queries refetch. */
  onDeleted?: () => unknown
}

/**
 * The rest props carry subtitle, children and onClose straight through to the confirm dialog,
 * while onDeleted is taken out because it is passed on as close.
 */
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
