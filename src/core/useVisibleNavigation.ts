import { useMemo } from 'react'
import { getRolePermissionForPath, useApiAccess } from './access/permissions.ts'
import { isRouteModuleEnabled, useEnabledModules } from './moduleCatalog.ts'
import { ADMIN_NAV_SECTIONS, type NavSection } from './navigation.ts'

export function visibleNavigation(sections: readonly NavSection[], isOpen: (route: string) => boolean): NavSection[] {
  return sections
    .map((section) => ({ ...section, items: section.items.filter((item) => isOpen(item.to)) }))
    .filter((section) => section.items.length > 0)
}

/** The menu as this user sees it: without switched-off modules, and without what the access role closes. */
export function useVisibleNavigation(accessRoleId: string | undefined) {
  const modules = useEnabledModules()
  const access = useApiAccess()
  return useMemo(
    () =>
      visibleNavigation(
        ADMIN_NAV_SECTIONS,
        (route) =>
          isRouteModuleEnabled(route, modules) &&
          (!accessRoleId || getRolePermissionForPath(accessRoleId, route) !== 'none'),
      ),
    // oxlint-disable-next-line react-hooks/exhaustive-deps -- the permissions are looked up in the access state
    [accessRoleId, access, modules],
  )
}
