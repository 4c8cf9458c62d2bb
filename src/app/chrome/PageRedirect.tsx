import { useLocation, useNavigate } from '@tanstack/react-router'
import { useLayoutEffect } from 'react'
import type { NavSection } from '../../core/pages/navigation.ts'
import { usePageRedirect } from './usePageRedirect.ts'

/** Redirects from pages that the role, the module switches or the unfinished set-up do not allow. */
export function PageRedirect({ sections }: { sections: readonly NavSection[] }) {
  const path = useLocation({ select: (location) => location.pathname })
  const navigate = useNavigate()
  const target = usePageRedirect(path, sections)

  // A layout effect, so that the closed page never appears. The effect runs again for each new path, because the route
  // guard may redirect at the same time to another closed page.
  useLayoutEffect(() => {
    if (target) void navigate({ to: target, replace: true })
  }, [path, target, navigate])
  return null
}
