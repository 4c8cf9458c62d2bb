import { isOpenToRole, useApiAccess } from './access/permissions.ts'
import { type EnabledModules, isRouteModuleEnabled, useEnabledModules } from './moduleCatalog.ts'
import { ADMIN_NAV_SECTIONS, type NavSection } from './navigation.ts'
import { rememberLast } from './rememberLast.ts'

export function visibleNavigation(sections: readonly NavSection[], isOpen: (route: string) => boolean): NavSection[] {
  return sections
    .map((section) => ({ ...section, items: section.items.filter((item) => isOpen(item.to)) }))
    .filter((section) => section.items.length > 0)
}

/** Home, the menu and the set-up ask for it again with every page. The permissions are looked up in the access state. */
const openNavigation = rememberLast((hasRole: boolean, _access: object, modules: EnabledModules) =>
  visibleNavigation(
    ADMIN_NAV_SECTIONS,
    (route) => isRouteModuleEnabled(route, modules) && (!hasRole || isOpenToRole(route)),
  ),
)

/** The menu as this user sees it: without switched-off modules, and without what the access role closes. */
export const useVisibleNavigation = (accessRoleId: string | undefined) =>
  openNavigation(Boolean(accessRoleId), useApiAccess(), useEnabledModules())
