import { getAdminApiClient } from '../api/admin.ts'
import type { Uuid } from '../api/wireTypes.ts'
import { cachedAdminFetch, invalidateAdminCache } from '../query/memoryCache.ts'
import { getSupabaseAccessToken } from './hostedSession.ts'

export type InstituteRoleCode =
  | 'institute_admin'
  | 'principal'
  | 'vice_principal'
  | 'coordinator'
  | 'teacher'
  | 'accountant'
  | 'it_admin'
  | 'admissions_officer'
  | 'staff'

export interface MeInstitute {
  instituteId: Uuid
  /** The user may open the institute only if this is "active". */
  status: 'active' | 'approved' | 'invited' | 'suspended' | 'ended'
  /** The user's roles in the institute. The first one determines `role` and `title` of the signed-in user. */
  roles: InstituteRoleCode[]
}

export interface MeResponse {
  user: { id: Uuid }
  profile: { displayName: string; email: string | null; status: 'active' | 'inactive' }
  /** An active operator may open every institute that is not archived. */
  platformOperator: { active: boolean }
  institutes: MeInstitute[]
}

/**
 * Loads the user to whom the access token belongs, by default the token of the stored session. Calls at the same time
 * share one request.
 */
export async function fetchAdminMe(accessToken?: string): Promise<MeResponse> {
  const token = accessToken ?? (await getSupabaseAccessToken())
  return cachedAdminFetch(
    // The end of the token is its signature, which is different for every user.
    `admin:me:${token?.slice(-24)}`,
    () => getAdminApiClient().get<MeResponse>('/api/v1/me', { accessToken }),
    { ttlMs: 20_000, softTtlMs: 60_000 },
  )
}

/** Removes the cached answers of `fetchAdminMe`. Call at every sign-in, so that no user gets another user's answer. */
export function invalidateMeCache() {
  invalidateAdminCache('admin:me:')
}
