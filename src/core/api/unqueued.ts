import { getAdminApiClient } from './admin.ts'
import type { ApiClient } from './client.ts'
import { withRateLimitRetry } from './lists.ts'

/**
 * For writes that are only right together. Without network they fail at once: half of them, sent later from the offline
 * queue, would leave a record that nobody meant.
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

/** Seven attempts in 44 s: longer than services ask for patience. */
const ATTEMPTS = 7

/** For hundreds of such writes in a row: a service that asks for patience gets it, and nobody has to begin again. */
export function patientApiClient(client = unqueuedApiClient()): ApiClient {
  const patiently = <Result>(call: () => Promise<Result>) => withRateLimitRetry(call, ATTEMPTS)
  return {
    ...client,
    request: (path, options) => patiently(() => client.request(path, options)),
    get: (path, options) => patiently(() => client.get(path, options)),
    post: (path, body, options) => patiently(() => client.post(path, body, options)),
    delete: (path, options) => patiently(() => client.delete(path, options)),
  }
}
