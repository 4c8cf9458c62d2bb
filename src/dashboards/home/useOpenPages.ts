import { useMemo } from 'react'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import type { PagePath } from '../../core/pages/adminPages.ts'
import { useVisibleNavigation } from '../../core/pages/useVisibleNavigation.ts'

/** Pages in the user's menu. Home only loads counts from these. */
export function useOpenPages(): ReadonlySet<PagePath> {
  const sections = useVisibleNavigation(useAuth().user?.accessRoleId)
  return useMemo(() => new Set(sections.flatMap(({ items }) => items.map(({ to }) => to))), [sections])
}
