import { useCallback, useMemo } from 'react'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import {
  type AccessAssigneeRecord,
  deleteAccessAssignee,
  isAttendanceCoordinatorRole,
  updateAccessAssignee,
} from '../../data/administration/accessRoles.ts'
import type { PermissionsAccess } from '../../data/administration/permissionsAccess.ts'
import { CellLines } from '../../shell/kit/lists/CellLines.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import type { ListRows } from '../../shell/kit/lists/listRows.ts'
import { RowMenu } from '../../shell/kit/lists/RowMenu.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { LoginIdentity, LoginStatus, linkedPersonOf } from './loginLook.tsx'
import { isOwnLogin } from './ownAccess.ts'

const DIRECTORIES = { teacher: 'Teacher', staff: 'Staff directory' }

interface AssigneeListProps {
  list: ListRows<AccessAssigneeRecord>
  access: PermissionsAccess
  onEdit: (assignee: AccessAssigneeRecord) => void
}

export function AssigneeList({ list, access, onEdit }: AssigneeListProps) {
  const columns = useMemo(() => columnsOf(access), [access])
  const rowMenu = useCallback(
    (assignee: AccessAssigneeRecord) => <AssigneeMenu assignee={assignee} onEdit={onEdit} />,
    [onEdit],
  )
  return (
    <DataList
      list={list}
      things="assigned users"
      columns={columns}
      rowHeight={56}
      cardHeight={128}
      actions={rowMenu}
      empty={{
        title: 'No teachers or staff assigned yet',
        hint: 'Assign an existing teacher and set their Admin password.',
      }}
    />
  )
}

function columnsOf(access: PermissionsAccess): DataColumn<AccessAssigneeRecord>[] {
  const coordinatorRoles = new Set(access.roles.filter(isAttendanceCoordinatorRole).map(({ id }) => id))

  /** Name of the linked person, unless it repeats the login's own name. */
  function linkedPerson(assignee: AccessAssigneeRecord) {
    const { teacher, staff } = linkedPersonOf(assignee, access)
    const name = (teacher ?? staff)?.displayName
    if (name && name !== assignee.displayName) return name
    return assignee.linkedPersonType ? DIRECTORIES[assignee.linkedPersonType] : 'Not linked'
  }

  function sections({ accessRoleId, assignedSectionKeys }: AccessAssigneeRecord) {
    if (!coordinatorRoles.has(accessRoleId)) return ''
    const count = assignedSectionKeys.length
    return count === 0 ? 'No classes assigned' : `${count} class · section assigned`
  }

  return [
    {
      head: 'User, linked person',
      cell: (assignee) => (
        <CellLines more={[linkedPerson(assignee)]}>
          <span className="tv-strong">{assignee.displayName}</span>
        </CellLines>
      ),
    },
    { head: 'Login identity', cell: LoginIdentity, width: '24%', phone: 'plain' },
    {
      head: 'Password / PIN',
      cell: ({ hasPin }) => (
        <CellLines more={[`PIN: ${hasPin ? 'set (hidden)' : 'not set'}`]}>Password: set (hidden)</CellLines>
      ),
      width: '11rem',
    },
    {
      head: 'Role',
      cell: (assignee) => <CellLines more={[sections(assignee)]}>{assignee.accessRoleName}</CellLines>,
      width: '11.5rem',
    },
    { head: 'Status', cell: LoginStatus, width: '8rem', phone: 'badge' },
  ]
}

interface AssigneeMenuProps extends Pick<AssigneeListProps, 'onEdit'> {
  assignee: AccessAssigneeRecord
}

function AssigneeMenu({ assignee, onEdit }: AssigneeMenuProps) {
  const { id, displayName, membershipStatus } = assignee
  const { busy, write } = useWrite('permissions')
  const isActive = membershipStatus === 'active'
  const isOwn = isOwnLogin(useAuth().user, assignee)

  const turn = () =>
    void write(() => updateAccessAssignee(assignee, { membershipStatus: isActive ? 'suspended' : 'active' }), {
      done: isActive ? 'User suspended' : 'User activated',
      failed: 'Unable to update status',
    })
  const remove = () =>
    void write(() => deleteAccessAssignee(id), { done: 'Assignment removed', failed: 'Unable to remove assignment' })

  return (
    <RowMenu
      label={`Actions for ${displayName}`}
      busy={busy}
      items={[
        !isOwn && { label: isActive ? 'Suspend' : 'Activate', onSelect: turn },
        { label: 'Edit login or role', writes: true, onSelect: () => onEdit(assignee) },
        !isOwn && 'divider',
        !isOwn && { label: 'Remove assignment', danger: true, onSelect: remove },
      ]}
    />
  )
}
