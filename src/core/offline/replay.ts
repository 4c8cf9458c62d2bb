import { getAdminApiClient } from '../api/admin.ts'
import type { CreateAttempt } from '../api/create.ts'
import { isAdminApiPayload, type OfflineQueueItem } from './items.ts'
import { changeItem } from './storedQueue.ts'

/** Sends a write that waited. It must not be queued again when it fails: the queue still has it. */
export async function flushAdminApiQueueItem({ id, payload, attempt }: OfflineQueueItem): Promise<void> {
  if (!isAdminApiPayload(payload)) return
  const { path, body, recognise } = payload
  const method = payload.method.toUpperCase()
  if (!['POST', 'PATCH', 'PUT', 'DELETE'].includes(method)) {
    throw new Error(`Unsupported offline flush method: ${method}`)
  }
  // A write without a body was stored with null in its place.
  const hasBody = method !== 'DELETE' && body !== null
  const replay = { attempt, keep: (next?: CreateAttempt) => changeItem(id, { attempt: next }) }
  await getAdminApiClient().request(path, { method, replay, recognise, ...(hasBody && { body }) })
}
