import { useState } from 'react'
import type { AccessStatus } from '../../core/api/wireTypes.ts'
import type { ParentListItem } from '../../data/parents.ts'
import { RowMenu } from '../../shell/kit/RowMenu.tsx'
import { updateParent } from '../parentWrites.ts'
import { DeleteParentDialog } from './DeleteParentDialog.tsx'
import { useParentWrite } from './useParentWrite.ts'

const CHANGES: Record<AccessStatus, string> = {
  active: 'reactivated',
  hold: 'placed on hold',
  suspended: 'suspended',
}

interface ParentRowMenuProps {
  parent: ParentListItem
  onOpen: () => void
}

export function ParentRowMenu({ parent, onOpen }: ParentRowMenuProps) {
  const { id, name, accessStatus, inviteStatus } = parent
  const [isDeleting, setIsDeleting] = useState(false)
  const { write } = useParentWrite()

  const markInvited = () =>
    void write(() => updateParent(id, { inviteStatus: 'active' }), {
      done: 'Invite marked active',
      failed: 'Failed to update invite',
    })
  const setAccess = (status: AccessStatus) => () =>
    void write(() => updateParent(id, { accessStatus: status }), {
      done: `Parent ${CHANGES[status]}`,
      failed: 'Failed to update parent',
    })

  return (
    <>
      <RowMenu
        label="Parent actions"
        menuWidth={176}
        menuHeight={220}
        items={[
          { label: 'View details', onSelect: onOpen },
          inviteStatus === 'pending' && { label: 'Resend invite', onSelect: markInvited },
          accessStatus !== 'active' && { label: 'Reactivate', onSelect: setAccess('active') },
          accessStatus === 'active' && { label: 'Hold', onSelect: setAccess('hold') },
          accessStatus !== 'suspended' && { label: 'Suspend', onSelect: setAccess('suspended') },
          'divider',
          { label: 'Delete', danger: true, onSelect: () => setIsDeleting(true) },
        ]}
      />
      {isDeleting && (
        <DeleteParentDialog
          parent={parent}
          subtitle={`This will permanently remove ${name} (${id}).`}
          onClose={() => setIsDeleting(false)}
        >
          {' '}
          This action cannot be undone.
        </DeleteParentDialog>
      )}
    </>
  )
}
