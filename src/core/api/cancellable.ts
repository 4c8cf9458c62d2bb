import { getAdminApiClient } from './admin.ts'
import type { ApiClient } from './client.ts'

/** For reads that may be overtaken: the answer to "as" still on its way would hold up the one to "asha". */
export function cancellableApiClient(signal: AbortSignal, client = getAdminApiClient()): ApiClient {
  return {
    ...client,
    request: (path, options) => client.request(path, { ...options, signal }),
    get: (path, options) => client.get(path, { ...options, signal }),
  }
}
