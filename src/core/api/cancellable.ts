import { getAdminApiClient } from './admin.ts'
import type { ApiClient } from './client.ts'

/** Client whose reads can be aborted, such as a search for "as" once the user has typed "asha". */
export function cancellableApiClient(signal: AbortSignal, client = getAdminApiClient()): ApiClient {
  return {
    ...client,
    request: (path, options) => client.request(path, { ...options, signal }),
    get: (path, options) => client.get(path, { ...options, signal }),
  }
}
