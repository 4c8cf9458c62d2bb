import { useSyncExternalStore } from 'react'
import { isWithinRoute } from '../pages/paths.ts'
import { getRolePermissionForPath, subscribeApiAccess } from './permissions.ts'
import { isPlatformReadOnly, readPlatformReadOnlyState, usePlatformReadOnlyState } from './readOnly.ts'

/**
 * Pages that are read-only without an active academic year: subjects, which belong to a year, the choice of modules,
 * and the decisions on Home. All other pages stay writable between two years.
 */
const CLOSED_WITHOUT_YEAR = ['/', '/subjects', '/modules']

export const isClosedWithoutYear = (path: string) => CLOSED_WITHOUT_YEAR.includes(path)

/** Why the user may not write on a page, or null. Without an access role, only the read-only state counts. */
function writeBlockedReason(
  accessRoleId: string | undefined,
  path: string,
  platform = readPlatformReadOnlyState(),
): string | null {
  // Users may always edit their own profile.
  if (isWithinRoute(path, '/profile-settings')) return null
  if (isPlatformReadOnly(platform) && isClosedWithoutYear(path)) {
    return 'View only — platform is read-only. Writes are disabled.'
  }
  if (accessRoleId && getRolePermissionForPath(accessRoleId, path) === 'read') {
    return 'View only — this role has Read access. Writes are disabled.'
  }
  return null
}

/**
 * Why the user may not write on the open page, or null. A hook, because the user's rights may change while the page is
 * open.
 */
export function useWriteBlockedReason(accessRoleId: string | undefined, path: string): string | null {
  const platform = usePlatformReadOnlyState()
  return useSyncExternalStore(subscribeApiAccess, () => writeBlockedReason(accessRoleId, path, platform))
}

export function canWriteForRole(accessRoleId: string | undefined, path: string): boolean {
  return writeBlockedReason(accessRoleId, path) === null
}
