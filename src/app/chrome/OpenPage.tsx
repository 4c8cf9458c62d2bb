import { Outlet } from '@tanstack/react-router'
import { useState } from 'react'
import type { NavSection } from '../../core/navigation.ts'
import { usePageRedirect } from './usePageRedirect.ts'

interface OpenPageProps {
  path: string
  sections: readonly NavSection[]
}

/**
 * The page, unless `PageRedirect` is leading away from it: it would ask the service for what the user may not see.
 * A page that closes while it is open stays until the user has left it, with whatever is typed there.
 */
export function OpenPage({ path, sections }: OpenPageProps) {
  const isClosed = usePageRedirect(path, sections) !== null
  const [openedPath, setOpenedPath] = useState<string | null>(null)
  if (!isClosed && openedPath !== path) setOpenedPath(path)
  return openedPath === path && <Outlet />
}
