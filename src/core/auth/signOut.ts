import { clearApiAccessState } from '../access/readPermissions.ts'
import { bumpSessionGeneration } from '../api/admin.ts'
import { clearActiveInstituteId } from '../institute/activeInstitute.ts'
import { invalidatePushDeviceTokensBeforeSignOut } from '../push/pushDevices.ts'
import { invalidateAdminCache } from '../query/memoryCache.ts'
import { clearAdminQueryClient } from '../query/sharedClient.ts'
import { readApiBaseUrl } from '../settings.ts'
import { emptyDatabasesOf } from '../storage/databases.ts'
import { removeKeysOf } from '../storage/forget.ts'
import { forgetTenant } from '../tenant/scope.ts'
import { withTimeLimit } from '../timing/timeLimit.ts'
import { lastAccessToken, resetAccessTokenCache, revokeHostedSession } from './hostedSession.ts'
import { resetRegistrationSync } from './registrationState.ts'
import { clearAdminSession } from './sessionWrites.ts'
import type { StoredSession } from './storedSession.ts'

/** Limits the wait for an unreachable service when the user signs out or in again. */
const STEP_LIMIT_MS = 4000

/**
 * Starts a new session generation, so that a late 401 for an earlier request is ignored. Also empties the query cache,
 * except for `keptInstituteId`.
 */
export function resetQueryStateForNewSession(keptInstituteId?: string) {
  bumpSessionGeneration()
  clearAdminQueryClient(keptInstituteId)
}

export function clearLocalSessionState() {
  clearAdminSession()
  resetRegistrationSync()
  invalidateAdminCache('admin:')
  resetAccessTokenCache()
}

/**
 * Removes all of the user's data from this page and device. `STORED_KEYS` says which stored data belongs to the user.
 */
export async function purgeSignedInData() {
  clearLocalSessionState()
  removeKeysOf('user')
  clearApiAccessState()
  clearAdminQueryClient()
  await settled(emptyDatabasesOf('user'))
  // Must be the last step: the menu and header are still on screen, and store the institute's profile again when
  // another tab changes it.
  forgetTenant()
}

/** Ends the session at the service if that can be reached. Never fails. */
export async function signOutRemote(session: StoredSession) {
  // The service removes push devices only for a signed-in user.
  const accessToken = await lastAccessToken(session)
  if (accessToken) {
    const getAccessToken = async () => accessToken
    await settled(
      invalidatePushDeviceTokensBeforeSignOut({ app: 'admin', apiBaseUrl: readApiBaseUrl(), getAccessToken }),
    )
    await revokeHostedSession(accessToken)
  }
  // A late request of the old session may have stored the active institute and the permissions again.
  clearActiveInstituteId()
  clearApiAccessState()
}

async function settled(step: Promise<unknown>) {
  await withTimeLimit(step, STEP_LIMIT_MS).catch(() => undefined)
}
