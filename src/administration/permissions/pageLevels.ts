import type { RoutePermissionLevel } from '../../core/access/permissions.ts'
import {
  ACCESS_ROUTE_CATALOG,
  type AccessRoleRecord,
  type PermissionChanges,
} from '../../data/administration/accessRoles.ts'
import { groupBy } from '../../data/byId.ts'

type Permissions = AccessRoleRecord['permissions']

/** Pages grouped as in the menu. */
export const ACCESS_MODULE_GROUPS = [...groupBy(ACCESS_ROUTE_CATALOG, ({ group }) => group)]

/** The number of pages a role can open, including pages that only other versions of the application have. */
export const openPageCount = (permissions: Permissions) =>
  Object.values(permissions).filter((level) => level !== 'none').length

/** Sets every known page to one level, and removes unknown pages. */
export const levelForAllPages = (permissions: Permissions, level: RoutePermissionLevel): PermissionChanges => ({
  ...Object.fromEntries(Object.keys(permissions).map((route) => [route, null])),
  ...Object.fromEntries(ACCESS_ROUTE_CATALOG.map(({ route }) => [route, level])),
})

/** Drops changes that equal the current level, such as a page ticked and cleared again. */
export const withoutUnchanged = (permissions: Permissions, changes: PermissionChanges): PermissionChanges =>
  Object.fromEntries(
    Object.entries(changes).filter(([route, level]) =>
      level === null ? route in permissions : level !== (permissions[route] ?? 'none'),
    ),
  )
