import { useMemo } from 'react'
import { isOpenToRole } from '../../core/access/permissions.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { useAccountsMembershipsQuery } from './memberships.ts'

/**
 * Returns names by user id: those of all members if the signed-in user may read them, and always the user's own name.
 */
export function useMemberNames(instituteId: Uuid | null): ReadonlyMap<Uuid, string> {
  const { user } = useAuth()
  const { data: members } = useAccountsMembershipsQuery(instituteId, '', isOpenToRole('/accounts'))
  return useMemo(() => {
    const names = new Map(members?.items.map(({ userId, identityLabel }) => [userId, identityLabel]))
    if (user) names.set(user.id, user.name)
    return names
  }, [members, user])
}
