import { useMemo } from 'react'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import type { PagePath } from '../../core/pageLabels.ts'
import { useVisibleNavigation } from '../../core/useVisibleNavigation.ts'

/** The pages that the user may open. Home counts nothing whose rows he can't look at. */
export function useOpenPages(): ReadonlySet<PagePath> {
  const sections = useVisibleNavigation(useAuth().user?.accessRoleId)
  return useMemo(() => new Set(sections.flatMap(({ items }) => items.map(({ to }) => to))), [sections])
}
