import { useLocation, useNavigate } from '@tanstack/react-router'
import { useLayoutEffect, useSyncExternalStore } from 'react'
import { useRoutePermission } from '../../core/access/permissions.ts'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { isRouteModuleEnabled, useEnabledModules } from '../../core/moduleCatalog.ts'
import type { NavSection } from '../../core/navigation.ts'
import { getSetupGateState, subscribeSetupGate } from '../../onboarding/setup/setupGate.ts'
import { pageRedirect } from './redirects.ts'

/** Leads away from pages that the role, the module switches or the unfinished set-up close. */
export function PageRedirect({ sections }: { sections: readonly NavSection[] }) {
  const { user } = useAuth()
  const path = useLocation({ select: (location) => location.pathname })
  const navigate = useNavigate()
  const gate = useSyncExternalStore(subscribeSetupGate, getSetupGateState)
  const modules = useEnabledModules()
  const closedToRole = useRoutePermission(user, path) === 'none'
  const target = pageRedirect({
    path,
    closedToRole,
    moduleEnabled: isRouteModuleEnabled(path, modules),
    gate,
    sections,
  })

  // Before the paint: the closed page must not flash. Once for each page, since the route guard may lead elsewhere
  // at the same time.
  useLayoutEffect(() => {
    if (target) void navigate({ to: target, replace: true })
  }, [path, target, navigate])
  return null
}
