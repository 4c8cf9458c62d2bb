import { getAdminApiClient } from '../../core/api/admin.ts'
import { changedFields, toWire } from '../../core/api/changes.ts'
import { isUuid, requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { OPENED_FRESH_MS } from '../../core/query/modules.ts'
import { type AdminQuery, adminQueryHook } from '../../core/query/useAdminQuery.ts'
import { type AdminLoadResult, toLoadFailure } from '../loading.ts'

/** Somebody who can sign in. */
export interface UserProfileDto {
  /** Id of the account. */
  id: Uuid
  displayName: string
  phone: string | null
  email: string | null
  avatarUrl: string | null
}

const profilePath = (userId: Uuid) => `/api/v1/profiles/${requireUuid(userId, 'profile_id')}`

/** Users can only read their own profile. */
async function getProfile(userId: Uuid, client = getAdminApiClient()) {
  return client.get<UserProfileDto>(profilePath(userId))
}

export async function updateProfile(
  userId: Uuid,
  changes: Partial<Pick<UserProfileDto, 'displayName' | 'phone' | 'avatarUrl'>>,
  client = getAdminApiClient(),
) {
  return client.patch<UserProfileDto>(profilePath(userId), toWire(changedFields(changes)))
}

type ProfileResult = AdminLoadResult<{ profile: UserProfileDto }, { profile: null }>

async function loadProfile(userId: Uuid | undefined): Promise<ProfileResult> {
  if (!isUuid(userId)) {
    return { status: 'error', profile: null, errorMessage: 'Signed-in profile id is missing or invalid.' }
  }
  try {
    const profile = await getProfile(userId)
    // An account may have no name yet.
    return { status: 'ready', profile: { ...profile, displayName: profile.displayName ?? '' }, errorMessage: null }
  } catch (error) {
    return { profile: null, ...toLoadFailure(error, 'Failed to load profile') }
  }
}

/**
 * The profile is the same in all institutes. The query key contains the institute's id only so that changes to the
 * institute's accounts reload the profile.
 */
export const profileQuery = (instituteId: Uuid | null, userId: Uuid | undefined): AdminQuery<ProfileResult> => ({
  queryKey: adminQueryKeys.accounts(instituteId, { userId }, 'profile'),
  queryFn: () => loadProfile(userId),
  staleTime: OPENED_FRESH_MS,
})
export const useProfileQuery = adminQueryHook(profileQuery)
