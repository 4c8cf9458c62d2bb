import { useSyncExternalStore } from 'react'
import { isWithinRoute } from '../paths.ts'
import { isPlatformReadOnly, readPlatformReadOnlyState, usePlatformReadOnlyState } from '../readOnly.ts'
import { getRolePermissionForPath, subscribeApiAccess } from './permissions.ts'

/**
 * What waits for an active year: subjects, which belong to one, the choice of modules, and what Home decides in passing.
 * The office's work goes on between two years: families move, applicants come, the last marks are due.
 */
const CLOSED_WITHOUT_YEAR = ['/', '/subjects', '/modules']

export const isClosedWithoutYear = (path: string) => CLOSED_WITHOUT_YEAR.includes(path)

/** Why the user may not write on a page, or null. Without an access role, only the read-only state counts. */
function writeBlockedReason(
  accessRoleId: string | undefined,
  path: string,
  platform = readPlatformReadOnlyState(),
): string | null {
  // What people say about themselves is no matter of rights.
  if (isWithinRoute(path, '/profile-settings')) return null
  if (isPlatformReadOnly(platform) && isClosedWithoutYear(path)) {
    return 'View only — platform is read-only. Writes are disabled.'
  }
  if (accessRoleId && getRolePermissionForPath(accessRoleId, path) === 'read') {
    return 'View only — this role has Read access. Writes are disabled.'
  }
  return null
}

/** For the page on screen: the rights may change while it is open. */
export function useWriteBlockedReason(accessRoleId: string | undefined, path: string): string | null {
  const platform = usePlatformReadOnlyState()
  return useSyncExternalStore(subscribeApiAccess, () => writeBlockedReason(accessRoleId, path, platform))
}

export function canWriteForRole(accessRoleId: string | undefined, path: string): boolean {
  return writeBlockedReason(accessRoleId, path) === null
}
