import { useSyncExternalStore } from 'react'
import { type AuthUser, loadAdminSession } from '../auth/session.ts'
import { nearestRoute } from '../pages/paths.ts'
import { readRecord } from '../storage/storage.ts'
import { createStore } from '../store.ts'

export type RoutePermissionLevel = 'full' | 'read' | 'none'

/** What the signed-in user may do in one institute, as the service returns it. */
export interface MyAccessPermissions {
  accessRoleId: string | null
  accessRoleName: string | null
  accessRoleSystemKey: string | null
  /** What the user may do on each page, by page path. A page that is missing is closed to the user. */
  permissions: Record<string, RoutePermissionLevel>
  /** The sections assigned to the user, each as class and section, such as "10::A". */
  assignedSectionKeys: string[]
  /** True if every page is fully open to the user, whatever `permissions` says. */
  instituteWide: boolean
}

export interface ApiAccessState extends MyAccessPermissions {
  /** The institute that these permissions are for; null when they are not known yet. */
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

// The last permissions are saved on the device, so that menu, route guard and search work right after a reload and
// offline.

export const KEPT_KEY = 'tavrin.admin.accessPermissions.v1'

interface KeptPermissions {
  userId: string
  institutes: Record<string, MyAccessPermissions>
}

export function readSavedPermissions(userId: string): KeptPermissions {
  const kept = readRecord(KEPT_KEY) as Partial<KeptPermissions>
  return { userId, institutes: (kept.userId === userId && kept.institutes) || {} }
}

export function readSavedAccessState(userId: string, instituteId: string): ApiAccessState | null {
  const kept = readSavedPermissions(userId).institutes[instituteId]
  const isWhole = kept?.permissions instanceof Object && Array.isArray(kept.assignedSectionKeys)
  return isWhole ? { ...kept, instituteId } : null
}

function stateOfLastVisit() {
  const session = loadAdminSession()
  return (session && readSavedAccessState(session.userId, session.instituteId)) ?? NOTHING_KNOWN
}

const store = createStore(stateOfLastVisit())
export const getApiAccessState = store.get
export const subscribeApiAccess = store.subscribe

export const setApiAccessState = store.set

/**
 * Whether the service has been asked for the permissions of this institute since the page started. Until then, they are
 * those of the last visit.
 */
export const permissionsAsked = createStore(false)

/**
 * Returns what the user may do on a page. The longest matching page path decides: /students/import/7 uses the level of
 * /students/import, not of /students. Until the permissions are known, every page is open, because a reload would
 * otherwise redirect the user to the home page.
 */
export function getApiRolePermission(path: string): RoutePermissionLevel {
  const { instituteId, instituteWide, permissions } = store.get()
  if (instituteWide || instituteId === null) return 'full'
  const route = nearestRoute(path, Object.keys(permissions))
  return (route === undefined ? undefined : permissions[route]) ?? 'none'
}

/**
 * Whether the user's permissions include the page. Check this before loading data that belongs to another page, because
 * the service would refuse the request.
 */
export const isOpenToRole = (path: string) => getApiRolePermission(path) !== 'none'

/** Call only for users with an access role. Others may open every page. */
export function getRolePermissionForPath(_accessRoleId: string | null | undefined, path: string): RoutePermissionLevel {
  return getApiRolePermission(path)
}

type UserWithRole = Pick<AuthUser, 'accessRoleId' | 'instituteId'> | null

/**
 * What the user's role allows on a page. Returns "full" until the permissions of this role are loaded, because a change
 * of institute would otherwise redirect the user to the home page.
 */
export function useRoutePermission(user: UserWithRole, path: string): RoutePermissionLevel {
  const access = useApiAccess()
  if (!user?.accessRoleId || user.instituteId !== access.instituteId) return 'full'
  return user.accessRoleId === accessRoleIdOf(access) ? getApiRolePermission(path) : 'full'
}

/**
 * Whether to wait before refusing a page, because only the permissions of the last visit close it: it may have been
 * granted since. The home page does not wait. If it is closed, the user's first page opens instead.
 */
export function useAwaitsPermissions(user: UserWithRole, path: string): boolean {
  const isAsked = useSyncExternalStore(permissionsAsked.subscribe, permissionsAsked.get)
  return useRoutePermission(user, path) === 'none' && !isAsked && path !== '/'
}

/** Returns all permissions of the user, for components that check several pages at once, such as the menu. */
export const useApiAccess = () => useSyncExternalStore(subscribeApiAccess, getApiAccessState)

// Built-in roles. Some screens refer to them by these keys.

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

/** The id of the user's access role; undefined for users without one. */
export const accessRoleIdOf = ({ accessRoleId, accessRoleSystemKey }: MyAccessPermissions) =>
  accessRoleId ?? roleIdForSystemKey(accessRoleSystemKey)
