import { useRoutePermission } from '../../core/access/permissions.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { type ParentAccount, useParentAccountsQuery } from '../../data/people/families.ts'

const UNKNOWN: ParentAccount[] = []

/** The parents with their children, if the user may view parents. Empty until loaded, so that callers need not wait. */
export function useParentAccounts(instituteId: Uuid) {
  const mayOpenParents = useRoutePermission(useAuth().user, '/parents') !== 'none'
  return useParentAccountsQuery(instituteId, mayOpenParents).data?.items ?? UNKNOWN
}
