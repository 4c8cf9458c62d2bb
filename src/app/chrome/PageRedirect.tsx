import { useLocation } from '@tanstack/react-router'
import { useAwaitsPermissions } from '../../core/access/permissions.ts'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import type { NavSection } from '../../core/pages/navigation.ts'
import { useRedirect } from '../useRedirect.ts'
import { usePageRedirect } from './usePageRedirect.ts'

/** Redirects from pages that the role, the module switches or the unfinished set-up do not allow. */
export function PageRedirect({ sections }: { sections: readonly NavSection[] }) {
  const path = useLocation({ select: (location) => location.pathname })
  const target = usePageRedirect(path, sections)
  const isUndecided = useAwaitsPermissions(useAuth().user, path)
  useRedirect(path, isUndecided ? null : target)
  return null
}
