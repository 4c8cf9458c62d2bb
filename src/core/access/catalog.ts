import { ADMIN_NAV_SECTIONS } from '../navigation.ts'
import type { RoutePermissionLevel } from './permissions.ts'

/** The pages that a role can open, in the order of the menu. */
export const ACCESS_ROUTE_CATALOG = ADMIN_NAV_SECTIONS.flatMap(({ label: group, items }) =>
  items.map(({ to: route, label }) => ({ route, label, group })),
)

/** Where a new role starts. */
export const noAccessPermissions = (): Record<string, RoutePermissionLevel> =>
  Object.fromEntries(ACCESS_ROUTE_CATALOG.map(({ route }) => [route, 'none']))
