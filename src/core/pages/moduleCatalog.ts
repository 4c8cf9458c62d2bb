/*
 * Turns the pages that carry a module into a catalog, and keeps which of those modules are on in a
 * client store. `withDefaults` fits stored choices to the catalog, and `isRouteModuleEnabled`
 * looks up the module that owns a path in such a record.
 */
import { createClientDataStore } from '../storage/clientStore.ts'
import { adminPage, PAGE_PATHS } from './adminPages.ts'
import { nearestRoute } from './paths.ts'

export type AdminModuleEntry = {
  id: string
  label: string
  route: string
  group: string
  description: string
  /** False when an administrator may not switch the module off. */
  toggleable?: boolean
}

/**
 * Pages without a module drop out here, so no module owns their paths unless a catalog route lies
 * above them.
 */
const entries = PAGE_PATHS.flatMap((route) => {
  const { label, module } = adminPage(route)
  return module ? [{ ...module, label, route }] : []
})

export const ADMIN_MODULE_CATALOG: readonly AdminModuleEntry[] = entries

/** Module id -> whether it is on. */
export type EnabledModules = Readonly<Record<string, boolean>>

const DEFAULT_ENABLED_MODULES: EnabledModules = Object.fromEntries(entries.map(({ id, startsOff }) => [id, !startsOff]))

export const isToggleableModule = (entry: AdminModuleEntry) => entry.toggleable !== false

const store = createClientDataStore<EnabledModules>({
  storageKey: 'tavrin.admin.enabledModules.v1',
  eventName: 'tavrin-admin-modules-changed',
  seed: () => DEFAULT_ENABLED_MODULES,
  normalize: withDefaults,
})

function withDefaults(stored: unknown): EnabledModules {
  const choices = typeof stored === 'object' && stored !== null ? (stored as Record<string, unknown>) : {}
  // Built from the catalog, so stored ids that are no longer in it vanish and new modules get
  // their default.
  return Object.fromEntries(
    ADMIN_MODULE_CATALOG.map((entry) => {
      if (!isToggleableModule(entry)) return [entry.id, true]
      // Only an own boolean counts as a choice: a stored "false" in text form is ignored and the
      // default applies.
      const choice = Object.hasOwn(choices, entry.id) ? choices[entry.id] : undefined
      return [entry.id, typeof choice === 'boolean' ? choice : (DEFAULT_ENABLED_MODULES[entry.id] ?? true)]
    }),
  )
}

export const readEnabledModules = store.load
export const saveEnabledModules = store.set
export const useEnabledModules = store.useSnapshot

/** The module that a page belongs to. */
export function moduleOfPath(path: string) {
  const route = nearestRoute(
    path || '/',
    ADMIN_MODULE_CATALOG.map((entry) => entry.route),
  )
  return ADMIN_MODULE_CATALOG.find((entry) => entry.route === route)
}

export function isRouteModuleEnabled(path: string, enabled: EnabledModules) {
  const owner = moduleOfPath(path)
  // Only an explicit false closes a page. A path without a module and an id missing from `enabled`
  // both count as on.
  return !owner || !isToggleableModule(owner) || enabled[owner.id] !== false
}
