import { useLocation, useNavigate } from '@tanstack/react-router'
import { useLayoutEffect } from 'react'
import type { NavSection } from '../../core/navigation.ts'
import { usePageRedirect } from './usePageRedirect.ts'

/** Leads away from pages that the role, the module switches or the unfinished set-up close. */
export function PageRedirect({ sections }: { sections: readonly NavSection[] }) {
  const path = useLocation({ select: (location) => location.pathname })
  const navigate = useNavigate()
  const target = usePageRedirect(path, sections)

  // Before the paint: the closed page must not flash. Once for each page, since the route guard may lead elsewhere
  // at the same time.
  useLayoutEffect(() => {
    if (target) void navigate({ to: target, replace: true })
  }, [path, target, navigate])
  return null
}
