import { getAdminApiClient } from '../api/admin.ts'
import { isAdminApiPayload, type OfflineQueueItem } from './items.ts'

/** Sends a write that waited. It must not be queued again when it fails: the queue still has it. */
export async function flushAdminApiQueueItem({ payload }: OfflineQueueItem): Promise<void> {
  if (!isAdminApiPayload(payload)) return
  const { path, body } = payload
  const method = payload.method.toUpperCase()
  if (!['POST', 'PATCH', 'PUT', 'DELETE'].includes(method)) {
    throw new Error(`Unsupported offline flush method: ${method}`)
  }
  // A write without a body was stored with null in its place.
  const hasBody = method !== 'DELETE' && body !== null
  await getAdminApiClient().request(path, { method, isReplay: true, ...(hasBody && { body }) })
}
