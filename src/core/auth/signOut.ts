import { clearApiAccessState } from '../access/readPermissions.ts'
import { invalidatePushDeviceTokensBeforeSignOut } from '../alerts/pushDevices.ts'
import { bumpSessionGeneration } from '../api/admin.ts'
import { emptyDatabasesOf } from '../databases.ts'
import { removeKeysOf } from '../forget.ts'
import { clearActiveInstituteId } from '../institute/activeInstitute.ts'
import { invalidateAdminCache } from '../query/memoryCache.ts'
import { clearAdminQueryClient } from '../query/sharedClient.ts'
import { readApiBaseUrl } from '../settings.ts'
import { forgetTenant } from '../tenant/scope.ts'
import { withTimeLimit } from '../timeLimit.ts'
import { lastAccessToken, resetAccessTokenCache, revokeHostedSession } from './hostedSession.ts'
import { resetRegistrationSync } from './registrationState.ts'
import { clearAdminSession } from './sessionWrites.ts'
import type { StoredSession } from './storedSession.ts'

/** Nobody should wait long for a service out of reach, neither to sign out nor to sign in again. */
const STEP_LIMIT_MS = 4000

/** Late refusals of earlier requests no longer count, and no earlier result is shown. */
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

/** Leaves nothing of the user, neither in this page nor on the device. `STORED_KEYS` tells what is whose. */
export async function purgeSignedInData() {
  clearLocalSessionState()
  removeKeysOf('user')
  clearApiAccessState()
  clearAdminQueryClient()
  await settled(emptyDatabasesOf('user'))
  // Last, since the frame is still on screen and shares its profile anew when another tab changes it.
  forgetTenant()
}

/** Ends a session with the service, as far as that can be reached. Never fails. */
export async function signOutRemote(session: StoredSession) {
  // The service takes push devices only from somebody who is signed in.
  const accessToken = await lastAccessToken(session)
  if (accessToken) {
    const getAccessToken = async () => accessToken
    await settled(
      invalidatePushDeviceTokensBeforeSignOut({ app: 'admin', apiBaseUrl: readApiBaseUrl(), getAccessToken }),
    )
    await revokeHostedSession(accessToken)
  }
  // A request of the old session may have stored them again.
  clearActiveInstituteId()
  clearApiAccessState()
}

async function settled(step: Promise<unknown>) {
  await withTimeLimit(step, STEP_LIMIT_MS).catch(() => undefined)
}
