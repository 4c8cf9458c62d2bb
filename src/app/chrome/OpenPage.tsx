import { Outlet } from '@tanstack/react-router'
import { useState } from 'react'
import { useAwaitsPermissions } from '../../core/access/permissions.ts'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import type { NavSection } from '../../core/pages/navigation.ts'
import { LoadingPlaceholder } from '../../shell/loading/LoadingPlaceholder.tsx'
import { usePageRedirect } from './usePageRedirect.ts'

interface OpenPageProps {
  path: string
  sections: readonly NavSection[]
}

/**
 * Renders the page, unless `PageRedirect` is about to leave it: the page would request data that the user may not see.
 * If a page is closed to the user while it is open, it stays until they leave, with everything they have typed.
 */
export function OpenPage({ path, sections }: OpenPageProps) {
  const isClosed = usePageRedirect(path, sections) !== null
  const [openedPath, setOpenedPath] = useState<string | null>(null)
  if (!isClosed && openedPath !== path) setOpenedPath(path)
  const isUndecided = useAwaitsPermissions(useAuth().user, path)
  if (openedPath === path) return <Outlet />
  return isUndecided && <LoadingPlaceholder />
}
