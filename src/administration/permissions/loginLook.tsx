/*
 * Shows how a login appears to administrators: a badge for its status, its contact lines, and the
 * person behind it. The components only display what they are given, and `linkedPersonOf` only
 * looks up records in lists that are already loaded.
 */
import { loginIdentityLines } from '../../core/format/email.ts'
import type { AccessAssigneeRecord } from '../../data/administration/accessRoles.ts'
import type { PermissionsAccess } from '../../data/administration/permissionsAccess.ts'
import { StatusBadge, type StatusBadges } from '../../shell/kit/StatusBadge.tsx'

const BADGES: StatusBadges<AccessAssigneeRecord['membershipStatus']> = {
  active: { label: 'Active', tone: 'success' },
  suspended: { label: 'Suspended', tone: 'danger' },
}

export const LoginStatus = ({ membershipStatus }: Pick<AccessAssigneeRecord, 'membershipStatus'>) => (
  <StatusBadge badges={BADGES} status={membershipStatus} />
)

/** The email address and phone number that work for signing in. */
export function LoginIdentity(login: Pick<AccessAssigneeRecord, 'email' | 'phone'>) {
  const lines = loginIdentityLines(login)
  if (lines.length === 0) return <span className="tv-muted">No login identity</span>
  // An "@" marks a line as an email address, which may be cut short; the title keeps the full text
  // available. Lines also serve as keys, so they must differ.
  return (
    <span className="tv-contact">
      {lines.map((line) => (
        <span key={line} className={line.includes('@') ? 'tv-truncate' : 'tv-muted tv-number'} title={line}>
          {line}
        </span>
      ))}
    </span>
  )
}

/** The teacher or staff member linked to the login. */
export function linkedPersonOf(
  { linkedTeacherId, linkedStaffId }: AccessAssigneeRecord,
  { teachers, staffAccounts }: Pick<PermissionsAccess, 'teachers' | 'staffAccounts'>,
) {
  // An id that is not in its list gives undefined, so callers must expect either person, or both,
  // to be missing.
  const teacher = teachers.find(({ id }) => id === linkedTeacherId)
  const staff = staffAccounts.find(({ id }) => id === linkedStaffId)
  return { teacher, staff }
}
