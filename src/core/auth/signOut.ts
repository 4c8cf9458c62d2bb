import { clearApiAccessState } from '../access/permissions.ts'
import { invalidatePushDeviceTokensBeforeSignOut } from '../alerts/pushDevices.ts'
import { bumpSessionGeneration } from '../api/admin.ts'
import { clearActiveInstituteId } from '../institute/activeInstitute.ts'
import { clearAdminQueryClient } from '../query/client.ts'
import { invalidateAdminCache } from '../query/memoryCache.ts'
import { clearAllPersistedAdminCaches } from '../query/persistence.ts'
import { readApiBaseUrl } from '../settings.ts'
import { withTimeLimit } from '../timeLimit.ts'
import { getSupabaseAccessToken, resetAccessTokenCache, signOutHostedSession } from './hostedSession.ts'
import { invalidateMeCache } from './me.ts'
import { resetRegistrationSync } from './registration.ts'
import { clearAdminSession } from './session.ts'

/** The service may be out of reach. Nobody should wait for that when signing out, or in again. */
const REMOTE_STEP_LIMIT_MS = 4000

/** Late refusals of earlier requests no longer count, and no earlier result is shown. */
export function resetQueryStateForNewSession() {
  bumpSessionGeneration()
  clearAdminQueryClient()
}

export function clearLocalSessionState({ clearActiveInstitute = false } = {}) {
  clearAdminSession()
  resetRegistrationSync()
  if (clearActiveInstitute) clearActiveInstituteId()
  invalidateMeCache()
  invalidateAdminCache('admin:')
  resetAccessTokenCache()
}

/** Leaves nothing of the user on this device, except the tokens that `signOutRemote` still needs. */
export async function purgeSignedInData() {
  clearLocalSessionState({ clearActiveInstitute: true })
  clearApiAccessState()
  clearAdminQueryClient()
  await settled(clearAllPersistedAdminCaches())
}

/** Tells the service. Never fails, and ends soon even without network. */
export async function signOutRemote() {
  await settled(
    invalidatePushDeviceTokensBeforeSignOut({
      app: 'admin',
      apiBaseUrl: readApiBaseUrl(),
      getAccessToken: getSupabaseAccessToken,
    }),
  )
  await settled(signOutHostedSession())
  // A request of the old session may have stored them again.
  clearActiveInstituteId()
  clearApiAccessState()
}

async function settled(step: Promise<unknown>) {
  await withTimeLimit(step, REMOTE_STEP_LIMIT_MS).catch(() => undefined)
}
