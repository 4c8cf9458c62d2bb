import { isOpenToRole, useApiAccess } from '../access/permissions.ts'
import { rememberLast } from '../storage/rememberLast.ts'
import { type EnabledModules, isRouteModuleEnabled, useEnabledModules } from './moduleCatalog.ts'
import { ADMIN_NAV_SECTIONS, type NavSection } from './navigation.ts'

export function visibleNavigation(sections: readonly NavSection[], isOpen: (route: string) => boolean): NavSection[] {
  return sections
    .map((section) => ({ ...section, items: section.items.filter((item) => isOpen(item.to)) }))
    .filter((section) => section.items.length > 0)
}

/**
 * Returns the menu with only the pages that the user may open. Cached, because Home, the menu and the set-up need the
 * result on every page. `_access` is only a cache key: `isOpenToRole` reads the permissions itself.
 */
const openNavigation = rememberLast((hasRole: boolean, _access: object, modules: EnabledModules) =>
  visibleNavigation(
    ADMIN_NAV_SECTIONS,
    (route) => isRouteModuleEnabled(route, modules) && (!hasRole || isOpenToRole(route)),
  ),
)

/** The menu for this user, without disabled modules and pages that the access role does not allow. */
export const useVisibleNavigation = (accessRoleId: string | undefined) =>
  openNavigation(Boolean(accessRoleId), useApiAccess(), useEnabledModules())
