import { Outlet, useMatches } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import { isPublicPath } from '../core/auth/paths.ts'
import { ProgressLine } from './ProgressLine.tsx'
import { useRedirect } from './useRedirect.ts'

interface RouteGateProps {
  path: string
  /** The path to redirect to; null to stay. */
  target: string | null
  /** Rendered for all pages that are not public. */
  children: ReactNode
}

/** Renders the page or redirects. `VisitorGuard` and `UserGuard` decide which. */
export function RouteGate({ path, target, children }: RouteGateProps) {
  // While the next page loads, the outlet still renders the previous page, and that page must keep its frame.
  const pathOnScreen = useMatches({ select: (matches) => matches.at(-1)?.pathname }) ?? path
  useRedirect(path, target)

  if (!isPublicPath(pathOnScreen)) return children
  return (
    <>
      <ProgressLine />
      <Outlet />
    </>
  )
}
