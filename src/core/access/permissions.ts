import { useSyncExternalStore } from 'react'
import { type AuthUser, loadAdminSession } from '../auth/session.ts'
import { nearestRoute } from '../paths.ts'
import { readRecord } from '../storage.ts'
import { createStore } from '../store.ts'

export type RoutePermissionLevel = 'full' | 'read' | 'none'

/** What the signed-in user may do in one institute, as the service tells it. */
export interface MyAccessPermissions {
  accessRoleId: string | null
  accessRoleName: string | null
  accessRoleSystemKey: string | null
  /** Page path to level. A page that is missing is closed. */
  permissions: Record<string, RoutePermissionLevel>
  /** "10::A" */
  assignedSectionKeys: string[]
  /** Every page is open in full, whatever the map says. */
  instituteWide: boolean
}

export interface ApiAccessState extends MyAccessPermissions {
  /** The institute in which these count. Null: not known yet. */
  instituteId: string | null
}

export const NOTHING_KNOWN: ApiAccessState = {
  instituteId: null,
  accessRoleId: null,
  accessRoleName: null,
  accessRoleSystemKey: null,
  permissions: {},
  assignedSectionKeys: [],
  instituteWide: false,
}

// The last answers stay on the device, so that menu, guard and search work right after a reload and without network.

export const KEPT_KEY = 'tavrin.admin.accessPermissions.v1'

interface KeptPermissions {
  userId: string
  institutes: Record<string, MyAccessPermissions>
}

export function readKept(userId: string): KeptPermissions {
  const kept = readRecord(KEPT_KEY) as Partial<KeptPermissions>
  return { userId, institutes: (kept.userId === userId && kept.institutes) || {} }
}

export function readKeptState(userId: string, instituteId: string): ApiAccessState | null {
  const kept = readKept(userId).institutes[instituteId]
  const isWhole = kept?.permissions instanceof Object && Array.isArray(kept.assignedSectionKeys)
  return isWhole ? { ...kept, instituteId } : null
}

function stateOfLastVisit() {
  const session = loadAdminSession()
  return (session && readKeptState(session.userId, session.instituteId)) ?? NOTHING_KNOWN
}

const store = createStore(stateOfLastVisit())
export const getApiAccessState = store.get
export const subscribeApiAccess = store.subscribe

export const setApiAccessState = store.set

/**
 * The nearest page above the path decides: /students/import/7 goes by /students/import before /students. Nothing is
 * closed before the permissions are known: a reload would throw everybody back to the home page.
 */
export function getApiRolePermission(path: string): RoutePermissionLevel {
  const { instituteId, instituteWide, permissions } = store.get()
  if (instituteWide || instituteId === null) return 'full'
  const route = nearestRoute(path, Object.keys(permissions))
  return (route === undefined ? undefined : permissions[route]) ?? 'none'
}

/** Before a page asks for what belongs to another one: the service would only refuse it. */
export const isOpenToRole = (path: string) => getApiRolePermission(path) !== 'none'

/** Callers ask only for users with an access role: to all others every page is open. */
export function getRolePermissionForPath(_accessRoleId: string | null | undefined, path: string): RoutePermissionLevel {
  return getApiRolePermission(path)
}

/**
 * What the user's role allows on a page. Everything as long as the permissions known are not those of this very role:
 * a change of institute would throw people back to the home page.
 */
export function useRoutePermission(
  user: Pick<AuthUser, 'accessRoleId' | 'instituteId'> | null,
  path: string,
): RoutePermissionLevel {
  const access = useApiAccess()
  if (!user?.accessRoleId || user.instituteId !== access.instituteId) return 'full'
  return user.accessRoleId === accessRoleIdOf(access) ? getApiRolePermission(path) : 'full'
}

/** For screens that show several pages at once, such as the menu. */
export const useApiAccess = () => useSyncExternalStore(subscribeApiAccess, getApiAccessState)

// Built-in roles. Some screens know them by these codes.

export const ACCESS_ROLE_SYSTEM_KEYS = {
  principalRoot: 'principal_root',
  vicePrincipal: 'vice_principal',
  attendanceMonitor: 'attendance_monitor',
  academicCoordinator: 'academic_coordinator',
  attendanceCoordinator: 'attendance_coordinator',
} as const

export const ATTENDANCE_COORDINATOR_ROLE_ID = 'ROL-ATT-COORD'

const ROLE_ID_BY_SYSTEM_KEY = new Map<string, string>([
  [ACCESS_ROLE_SYSTEM_KEYS.principalRoot, 'ROL-001'],
  [ACCESS_ROLE_SYSTEM_KEYS.vicePrincipal, 'ROL-002'],
  [ACCESS_ROLE_SYSTEM_KEYS.attendanceMonitor, 'ROL-ATT-ADMIN'],
  [ACCESS_ROLE_SYSTEM_KEYS.academicCoordinator, 'ROL-003'],
  [ACCESS_ROLE_SYSTEM_KEYS.attendanceCoordinator, ATTENDANCE_COORDINATOR_ROLE_ID],
])

export const roleIdForSystemKey = (systemKey: string | null) => ROLE_ID_BY_SYSTEM_KEY.get(systemKey ?? '')

/** Absent for users whom no role limits. */
export const accessRoleIdOf = ({ accessRoleId, accessRoleSystemKey }: MyAccessPermissions) =>
  accessRoleId ?? roleIdForSystemKey(accessRoleSystemKey)
