import { signedInUserId } from '../auth/session.ts'
import { readApiBaseUrl } from '../settings.ts'
import { queueAdminWrite } from './admin.ts'
import { createApiClient } from './client.ts'

/**
 * Client whose writes wait until the current user has signed in again. For a change that needs to read something first:
 * when the session ends during that read, the user may be signed out before the write begins. Create this client before
 * the read.
 */
export function signedOutClient() {
  const userId = signedInUserId()
  return createApiClient({
    getBaseUrl: readApiBaseUrl,
    getAccessToken: async () => null,
    getSessionUserId: () => userId,
    queueOfflineWrite: async (write) => queueAdminWrite(write),
  })
}
