import { readApiBaseUrl } from '../settings.ts'
import { createApiClient } from './client.ts'

/** For what is asked before anybody is signed in. It knows no session, and nothing that it sends is ever kept. */
export const openApiClient = createApiClient({ getBaseUrl: readApiBaseUrl, getAccessToken: async () => null })
