import { getAdminApiClient } from './admin.ts'
import type { ApiClient } from './client.ts'
import { withRateLimitRetry } from './lists.ts'

/**
 * Client for several writes that belong together. Offline they fail at once instead of waiting in the queue: if only
 * some of them were sent later, the record would be left half changed.
 */
export function unqueuedApiClient(client = getAdminApiClient()): ApiClient {
  const skipOfflineQueue = true
  return {
    ...client,
    request: (path, options) => client.request(path, { ...options, skipOfflineQueue }),
    post: (path, body, options) => client.post(path, body, { ...options, skipOfflineQueue }),
    patch: (path, body, options) => client.patch(path, body, { ...options, skipOfflineQueue }),
    put: (path, body, options) => client.put(path, body, { ...options, skipOfflineQueue }),
    delete: (path, options) => client.delete(path, { ...options, skipOfflineQueue }),
  }
}

/** Seven attempts take 44 s, longer than the rate limits of services last. */
const ATTEMPTS = 7

/** `unqueuedApiClient` for hundreds of writes in a row: it waits when the service limits the rate of requests. */
export function patientApiClient(client = unqueuedApiClient()): ApiClient {
  const patiently = <Result>(call: () => Promise<Result>) => withRateLimitRetry(call, ATTEMPTS)
  return {
    ...client,
    request: (path, options) => patiently(() => client.request(path, options)),
    get: (path, options) => patiently(() => client.get(path, options)),
    post: (path, body, options) => patiently(() => client.post(path, body, options)),
    patch: (path, body, options) => patiently(() => client.patch(path, body, options)),
    put: (path, body, options) => patiently(() => client.put(path, body, options)),
    delete: (path, options) => patiently(() => client.delete(path, options)),
  }
}
