import { isOpenToRole } from '../access/permissions.ts'
import { isRouteModuleEnabled, readEnabledModules } from './moduleCatalog.ts'

/** Pages that are open to every user: roles cannot include "/setup" and "/institute", and every user has an inbox. */
export const PAGES_FOR_EVERYBODY = ['/setup', '/institute', '/notifications']

/** Whether the user may open the page now. Until the permissions are known, every page is open. */
export const isPageOpen = (path: string) =>
  PAGES_FOR_EVERYBODY.includes(path) || (isRouteModuleEnabled(path, readEnabledModules()) && isOpenToRole(path))
