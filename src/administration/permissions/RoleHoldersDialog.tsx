/*
 * Lists the logins that hold one role and offers to add or edit them. The holders are filtered
 * from all assignees at each render, so the dialog keeps no state of its own and follows whatever
 * `access` it is given. Adding and editing are left to the caller through `onAdd` and `onEdit`,
 * the latter receiving the whole record. `describe` composes the small line under each name.
 */
import { loginIdentityLines } from '../../core/format/email.ts'
import { initialsOf } from '../../core/format/names.ts'
import type { AccessAssigneeRecord, AccessRoleRecord } from '../../data/administration/accessRoles.ts'
import type { PermissionsAccess } from '../../data/administration/permissionsAccess.ts'
import { Avatar } from '../../shell/kit/Avatar.tsx'
import { AvatarFallback } from '../../shell/kit/AvatarFallback.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { Modal } from '../../shell/kit/panels/Modal.tsx'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { LoginStatus, linkedPersonOf } from './loginLook.tsx'

interface RoleHoldersDialogProps {
  role: AccessRoleRecord
  access: PermissionsAccess
  onAdd: () => void
  onEdit: (assignee: AccessAssigneeRecord) => void
  onClose: () => void
}

export function RoleHoldersDialog({ role, access, onAdd, onEdit, onClose }: RoleHoldersDialogProps) {
  const holders = access.assignees.filter(({ accessRoleId }) => accessRoleId === role.id)
  return (
    <Modal
      open
      onClose={onClose}
      title={`Teachers · ${role.name}`}
      subtitle="Add, change, or remove teachers assigned to this role"
      footer={
        <>
          <Button type="button" onClick={onClose}>
            Close
          </Button>
          <WriteButton variant="primary" onClick={onAdd}>
            Add teacher
          </WriteButton>
        </>
      }
    >
      {holders.length === 0 ? (
        <EmptyState title="No users assigned" hint="Add a teacher or staff member to this role." />
      ) : (
        <ul className="tv-role-holders">
          {holders.map((holder) => (
            <li key={holder.id} className="tv-role-holders__line">
              <Avatar aria-hidden="true">
                <AvatarFallback>{initialsOf(holder.displayName, 2).toUpperCase()}</AvatarFallback>
              </Avatar>
              <div className="tv-grow">
                <p className="tv-strong">{holder.displayName}</p>
                <p className="tv-muted tv-text-small">{describe(holder, access)}</p>
              </div>
              <LoginStatus {...holder} />
              <WriteButton size="sm" aria-label={`Edit ${holder.displayName}`} onClick={() => onEdit(holder)}>
                Edit
              </WriteButton>
            </li>
          ))}
        </ul>
      )}
    </Modal>
  )
}

/**
 * Joins the login identity with the linked teacher's name or, without a teacher, the staff
 * member's department. A login without contact details, linked to staff in the department
 * "Office", reads "No login identity · Office". If neither is found, the filter drops the gap, so
 * no separator is left at the end.
 */
function describe(holder: AccessAssigneeRecord, access: PermissionsAccess) {
  const { teacher, staff } = linkedPersonOf(holder, access)
  // `||` is needed here: joining an empty list gives an empty text, which `??` would let through.
  const identity = loginIdentityLines(holder).join(' · ') || 'No login identity'
  return [identity, teacher?.displayName ?? staff?.department].filter(Boolean).join(' · ')
}
