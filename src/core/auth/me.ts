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
  /** Only "active" opens the institute. */
  status: 'active' | 'approved' | 'invited' | 'suspended' | 'ended'
  /** The first one counts. */
  roles: InstituteRoleCode[]
}

export interface MeResponse {
  user: { id: Uuid }
  profile: { displayName: string; email: string | null; status: 'active' | 'inactive' }
  /** An active operator may open every institute that is not archived. */
  platformOperator: { active: boolean }
  institutes: MeInstitute[]
}

/** Who is signed in; without a token, by the session's own. Everybody who asks at a start shares one request. */
export async function fetchAdminMe(accessToken?: string): Promise<MeResponse> {
  const token = accessToken ?? (await getSupabaseAccessToken())
  return cachedAdminFetch(
    // The end of a token is its signature. The beginning is alike for everybody.
    `admin:me:${token?.slice(-24)}`,
    () => getAdminApiClient().get<MeResponse>('/api/v1/me', { accessToken }),
    { ttlMs: 20_000, softTtlMs: 60_000 },
  )
}

/** To be called at every sign-in, so that nobody gets another user's answer. A sign-out empties the whole cache. */
export function invalidateMeCache() {
  invalidateAdminCache('admin:me:')
}
