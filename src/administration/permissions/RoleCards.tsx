import { Copy, Pencil, Trash2 } from 'lucide-react'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { counted } from '../../core/format/counted.ts'
import { ACCESS_ROUTE_CATALOG, type AccessRoleRecord, createAccessRole } from '../../data/administration/accessRoles.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { IconButton } from '../../shell/kit/IconButton.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { useWriteGuard } from '../../shell/writes/writeGuard.tsx'
import type { OpenDialog } from './PermissionsDialog.tsx'
import { openPageCount } from './pageLevels.ts'

interface RoleCardsProps {
  roles: AccessRoleRecord[]
  /** Number of users, keyed by role id. */
  userCounts: ReadonlyMap<string, number>
  open: (dialog: OpenDialog) => void
}

export function RoleCards({ roles, userCounts, open }: RoleCardsProps) {
  return (
    <ul className="tv-grid tv-role-cards">
      {roles.map((role) => (
        <RoleCard key={role.id} role={role} users={userCounts.get(role.id) ?? 0} open={open} />
      ))}
    </ul>
  )
}

interface RoleCardProps extends Pick<RoleCardsProps, 'open'> {
  role: AccessRoleRecord
  users: number
}

function RoleCard({ role, users, open }: RoleCardProps) {
  const { name, scope, description, permissions, isSystem, instituteId } = role
  const { guardWriteAction } = useWriteGuard()
  const { busy, write } = useWrite('permissions')
  const isOwn = useAuth().user?.accessRoleId === role.id

  const duplicate = () =>
    void write(() => createAccessRole({ instituteId, name: `${name} (copy)`, scope, description, permissions }), {
      done: 'Role duplicated',
      failed: 'Unable to duplicate role',
    })

  return (
    <li className="tv-record-card tv-role-card">
      <div className="tv-row tv-row--between tv-row--nowrap tv-row--top">
        <div className="tv-grow">
          <h3 className="tv-role-card__name">{name}</h3>
          <p className="tv-muted tv-text-small">{scope || '—'}</p>
        </div>
        {isSystem && <Badge tone="info">System</Badge>}
        <Badge>{counted(users, 'user')}</Badge>
      </div>
      <p className="tv-muted tv-text-small tv-role-card__description">
        {description || 'No role description provided.'}
      </p>
      <p className="tv-row tv-row--between tv-text-small">
        Visible modules
        <span className="tv-number tv-strong">
          {openPageCount(permissions)} / {ACCESS_ROUTE_CATALOG.length}
        </span>
      </p>
      <div className="tv-row tv-row--between tv-row--nowrap">
        <Button type="button" size="sm" onClick={() => open({ kind: 'holders', role })}>
          Manage assigned teachers
        </Button>
        <div className="tv-row tv-row--nowrap">
          <IconButton size="sm" label="Duplicate role" aria-busy={busy} onClick={duplicate}>
            <Copy />
          </IconButton>
          <IconButton size="sm" label="Edit role" onClick={() => guardWriteAction(() => open({ kind: 'role', role }))}>
            <Pencil />
          </IconButton>
          {!isSystem && !isOwn && (
            <IconButton
              size="sm"
              label="Delete role"
              onClick={() => guardWriteAction(() => open({ kind: 'delete', role }))}
            >
              <Trash2 />
            </IconButton>
          )}
        </div>
      </div>
    </li>
  )
}
