/*
 * Offers the actions for one guardian row and carries them out. Opening navigates, status changes
 * are written directly, and deleting goes through a confirmation dialog. The direct writes share
 * one busy flag, which is shown on the menu.
 */
import { useState } from 'react'
import type { AccessStatus } from '../../core/api/wireTypes.ts'
import type { ParentListItem } from '../../data/parents.ts'
import { RowMenu } from '../../shell/kit/RowMenu.tsx'
import { useWrite } from '../../shell/useWrite.ts'
import { useWriteGuard } from '../../shell/writeGuard.tsx'
import { updateParent } from '../parentWrites.ts'
import { accessItems } from '../portalAccess.tsx'
import { DeleteParentDialog } from './DeleteParentDialog.tsx'
import { useOpenParent } from './useOpenParent.ts'

/**
 * Completes the success message "Parent …", so 'hold' gives "Parent placed on hold". The Record
 * type makes the compiler demand a wording when a new access status is added.
 */
const CHANGES: Record<AccessStatus, string> = {
  active: 'reactivated',
  hold: 'placed on hold',
  suspended: 'suspended',
}

export function ParentRowMenu({ parent }: { parent: ParentListItem }) {
  const { id, name, phone, identityLabel, accessStatus, inviteStatus } = parent
  const { guardWriteAction } = useWriteGuard()
  // The dialog is rendered beside the menu, not inside it, so it does not depend on the menu
  // staying open.
  const [isDeleting, setIsDeleting] = useState(false)
  const open = useOpenParent()
  const { busy, write } = useWrite('parents')

  const markInvited = () =>
    void write(() => updateParent(id, { inviteStatus: 'active' }), {
      done: 'Invite marked active',
      failed: 'Failed to update invite',
    })
  // Handed to accessItems, which builds the entries from the current status and calls back with
  // the chosen one. The request carries accessStatus alone, leaving the rest of the record out of
  // it.
  const setAccess = (status: AccessStatus) =>
    void write(() => updateParent(id, { accessStatus: status }), {
      done: `Parent ${CHANGES[status]}`,
      failed: 'Failed to update parent',
    })

  return (
    <>
      <RowMenu
        label="Parent actions"
        busy={busy}
        menuWidth={176}
        menuHeight={220}
        items={[
          { label: 'View details', onSelect: () => open(parent) },
          inviteStatus === 'pending' && { label: 'Resend invite', onSelect: markInvited },
          ...accessItems(accessStatus, setAccess),
          'divider',
          { label: 'Delete', danger: true, onSelect: () => guardWriteAction(() => setIsDeleting(true)) },
        ]}
      />
      {isDeleting && (
        <DeleteParentDialog
          parent={parent}
          subtitle={`This will permanently remove ${name} (${identityLabel.trim() || phone}).`}
          onClose={() => setIsDeleting(false)}
        >
          Linked student records will remain available; only this parent account and its links are removed. This action
          cannot be undone.
        </DeleteParentDialog>
      )}
    </>
  )
}
