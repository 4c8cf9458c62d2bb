import { isPlatformReadOnly, readPlatformReadOnlyState } from '../readOnly.ts'
import { getRolePermissionForPath } from './permissions.ts'

/** Why the user may not write on a page, or null. Without an access role, only the read-only state counts. */
export function writeBlockedReason(
  accessRoleId: string | undefined,
  path: string,
  platform = readPlatformReadOnlyState(),
): string | null {
  if (isPlatformReadOnly(platform)) return 'View only — platform is read-only. Writes are disabled.'
  if (accessRoleId && getRolePermissionForPath(accessRoleId, path) === 'read') {
    return 'View only — this role has Read access. Writes are disabled.'
  }
  return null
}

export function canWriteForRole(accessRoleId: string | undefined, path: string): boolean {
  return writeBlockedReason(accessRoleId, path) === null
}
