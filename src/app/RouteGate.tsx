import { Outlet, useMatches, useNavigate } from '@tanstack/react-router'
import { type ReactNode, useLayoutEffect } from 'react'
import { isPublicPath } from '../core/auth/paths.ts'
import { ProgressLine } from './ProgressLine.tsx'

interface RouteGateProps {
  path: string
  /** Where the visitor has to go instead, or null to stay. */
  target: string | null
  /** What stands in the place of the pages that are not public. */
  children: ReactNode
}

/** Between the router and the pages. `VisitorGuard` and `UserGuard` decide who may pass. */
export function RouteGate({ path, target, children }: RouteGateProps) {
  // While the next page loads, the outlet still draws the last one, which must keep the frame that it needs.
  const pathOnScreen = useMatches({ select: (matches) => matches.at(-1)?.pathname }) ?? path
  const navigate = useNavigate()
  // Before the paint: no frame of a page that the visitor may not see.
  useLayoutEffect(() => {
    if (target) void navigate({ href: target, replace: true })
  }, [path, target, navigate])

  if (!isPublicPath(pathOnScreen)) return children
  return (
    <>
      <ProgressLine />
      <Outlet />
    </>
  )
}
