import { isOpenToRole } from './access/permissions.ts'
import { isRouteModuleEnabled, readEnabledModules } from './moduleCatalog.ts'

/** No role can be given the first two, so none can be refused them. One's own inbox belongs to everybody. */
export const PAGES_FOR_EVERYBODY = ['/setup', '/institute', '/notifications']

/** Whether the user may open the page now. Everything counts as open until the permissions are known. */
export const isPageOpen = (path: string) =>
  PAGES_FOR_EVERYBODY.includes(path) || (isRouteModuleEnabled(path, readEnabledModules()) && isOpenToRole(path))
