import type { RoutePermissionLevel } from '../../core/access/permissions.ts'
import { ACCESS_ROUTE_CATALOG, type AccessRoleRecord, type PermissionChanges } from '../../data/accessRoles.ts'
import { groupBy } from '../../data/byId.ts'

type Permissions = AccessRoleRecord['permissions']

/** The pages under the headings of the menu. */
export const ACCESS_MODULE_GROUPS = [...groupBy(ACCESS_ROUTE_CATALOG, ({ group }) => group)]

/** Counts also pages that only other versions of the application have. */
export const openPageCount = (permissions: Permissions) =>
  Object.values(permissions).filter((level) => level !== 'none').length

/** All pages that there are at one level, and none beside them. */
export const everyPageAt = (permissions: Permissions, level: RoutePermissionLevel): PermissionChanges => ({
  ...Object.fromEntries(Object.keys(permissions).map((route) => [route, null])),
  ...Object.fromEntries(ACCESS_ROUTE_CATALOG.map(({ route }) => [route, level])),
})

/** Without what is so already: a page that was ticked and cleared again has not changed. */
export const realChanges = (permissions: Permissions, changes: PermissionChanges): PermissionChanges =>
  Object.fromEntries(
    Object.entries(changes).filter(([route, level]) =>
      level === null ? route in permissions : level !== (permissions[route] ?? 'none'),
    ),
  )
