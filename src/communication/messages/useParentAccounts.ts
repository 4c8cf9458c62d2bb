import { useRoutePermission } from '../../core/access/permissions.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { type ParentAccount, useParentAccountsQuery } from '../../data/families.ts'

const UNKNOWN: ParentAccount[] = []

/** Whose parents the recipients are, for those who may look at parents. Nobody has to wait for it. */
export function useParentAccounts(instituteId: Uuid) {
  const mayOpenParents = useRoutePermission(useAuth().user, '/parents') !== 'none'
  return useParentAccountsQuery(instituteId, mayOpenParents).data?.items ?? UNKNOWN
}
