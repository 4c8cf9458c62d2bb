import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import {
  type AccessAssigneeRecord,
  type AccessRoleRecord,
  deleteAccessRole,
} from '../../data/administration/accessRoles.ts'
import type { PermissionsAccess } from '../../data/administration/permissionsAccess.ts'
import { ConfirmWriteDialog } from '../../shell/writes/ConfirmWriteDialog.tsx'
import { AssigneeDialog } from './AssigneeDialog.tsx'
import { type LoginCredentials, LoginDetailsDialog } from './LoginDetailsDialog.tsx'
import { RoleDialog } from './RoleDialog.tsx'
import { RoleHoldersDialog } from './RoleHoldersDialog.tsx'

/** The open dialog. Opening another one closes it. */
export type OpenDialog =
  | { kind: 'role'; role?: AccessRoleRecord }
  | { kind: 'delete'; role: AccessRoleRecord }
  | { kind: 'holders'; role: AccessRoleRecord }
  | { kind: 'assignee'; assignee?: AccessAssigneeRecord; roleId?: Uuid }
  | { kind: 'login'; credentials: LoginCredentials }

interface PermissionsDialogProps {
  instituteId: Uuid
  access: PermissionsAccess
  dialog: OpenDialog
  open: (dialog: OpenDialog | null) => void
}

export function PermissionsDialog({ instituteId, access, dialog, open }: PermissionsDialogProps) {
  const close = () => open(null)
  /**
   * The latest version of the edited role or login. If a colleague has deleted it, keeps the version from when the
   * dialog was opened, so that the user's input is not lost.
   */
  const newest = <Row extends { id: Uuid }>(rows: readonly Row[], row: Row) =>
    rows.find(({ id }) => id === row.id) ?? row

  switch (dialog.kind) {
    case 'role':
      return (
        <RoleDialog instituteId={instituteId} role={dialog.role && newest(access.roles, dialog.role)} onClose={close} />
      )
    case 'delete':
      return <DeleteRoleDialog role={dialog.role} access={access} onClose={close} />
    case 'holders':
      return (
        <RoleHoldersDialog
          role={dialog.role}
          access={access}
          onAdd={() => open({ kind: 'assignee', roleId: dialog.role.id })}
          onEdit={(assignee) => open({ kind: 'assignee', assignee })}
          onClose={close}
        />
      )
    case 'assignee':
      return (
        <AssigneeDialog
          instituteId={instituteId}
          access={access}
          assignee={dialog.assignee && newest(access.assignees, dialog.assignee)}
          roleId={dialog.roleId}
          onCreated={(credentials) => open({ kind: 'login', credentials })}
          onClose={close}
        />
      )
    case 'login':
      return <LoginDetailsDialog credentials={dialog.credentials} onClose={close} />
  }
}

interface DeleteRoleDialogProps {
  role: AccessRoleRecord
  access: PermissionsAccess
  onClose: () => void
}

function DeleteRoleDialog({ role, access, onClose }: DeleteRoleDialogProps) {
  const users = access.assignees.filter(({ accessRoleId }) => accessRoleId === role.id).length
  return (
    <ConfirmWriteDialog
      danger
      title="Delete role"
      confirmLabel="Delete"
      send={() => deleteAccessRole(role.id)}
      changes={['permissions']}
      done={users > 0 ? `Role deleted (${counted(users, 'assignment')} removed)` : 'Role deleted'}
      failed="Unable to delete role"
      onClose={onClose}
    >
      {users > 0
        ? `Delete “${role.name}” and remove ${counted(users, 'assigned user')}? Their logins stop working. This cannot be undone.`
        : `Delete role “${role.name}”?`}
    </ConfirmWriteDialog>
  )
}
