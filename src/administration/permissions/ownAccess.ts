import type { AuthUser } from '../../core/auth/session.ts'
import type { AccessAssigneeRecord, AccessRoleRecord } from '../../data/administration/accessRoles.ts'

// Users must not remove their own access to Roles: they could not restore it, and may be the only ones with that
// access.

type User = Pick<AuthUser, 'email' | 'name' | 'accessRoleId'> | null

/** Whether a login is the user's own. Compares email addresses or, if the login has none, name and role. */
export const isOwnLogin = (user: User, { email, displayName, accessRoleId }: AccessAssigneeRecord) =>
  email ? email === user?.email : displayName === user?.name && accessRoleId === user.accessRoleId

export const ownRoleRefusal = (permissions: AccessRoleRecord['permissions'] = {}) =>
  permissions['/permissions'] !== 'full' && 'You would lock yourself out of Roles.'
