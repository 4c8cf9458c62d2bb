import { getAdminApiClient } from './admin.ts'
import type { ApiClient } from './client.ts'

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
