import { useSyncExternalStore } from 'react'
import { useRoutePermission } from '../../core/access/permissions.ts'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { isRouteModuleEnabled, useEnabledModules } from '../../core/pages/moduleCatalog.ts'
import type { NavSection } from '../../core/pages/navigation.ts'
import { getSetupGateState, subscribeSetupGate } from '../../onboarding/setup/setupGate.ts'
import { pageRedirect } from './redirects.ts'

/** The path to redirect to from a page; null to stay. */
export function usePageRedirect(path: string, sections: readonly NavSection[]): string | null {
  const { user } = useAuth()
  const gate = useSyncExternalStore(subscribeSetupGate, getSetupGateState)
  const modules = useEnabledModules()
  const closedToRole = useRoutePermission(user, path) === 'none'
  return pageRedirect({ path, closedToRole, moduleEnabled: isRouteModuleEnabled(path, modules), gate, sections })
}
