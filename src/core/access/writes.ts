import { useSyncExternalStore } from 'react'
import { isWithinRoute } from '../paths.ts'
import { isPlatformReadOnly, readPlatformReadOnlyState, usePlatformReadOnlyState } from '../readOnly.ts'
import { getRolePermissionForPath, subscribeApiAccess } from './permissions.ts'

/**
 * Open also without an active year: where it is made active, as the platform would otherwise stay read-only for good; the
 * desks whose work goes on between two years, from the last marks to the first applicants and candidates; the buses, whose
 * drivers may call for help any day; and the institute's own account, which knows no years.
 */
const ALWAYS_OPEN = [
  '/academic-management',
  '/calendar',
  '/events',
  '/exams',
  '/marks',
  '/fees',
  '/admissions',
  '/careers',
  '/transport',
  '/settings',
  '/permissions',
  '/accounts',
  '/storage',
]

export const isClosedWithoutYear = (path: string) => !ALWAYS_OPEN.some((route) => isWithinRoute(path, route))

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
