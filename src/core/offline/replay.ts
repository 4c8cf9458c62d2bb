import { getAdminApiClient } from '../api/admin.ts'
import type { CreateAttempt } from '../api/create.ts'
import { NOT_FETCHED, unansweredError } from '../api/error.ts'
import { type Completion, hasLeftLists } from '../api/write.ts'
import { isAdminApiPayload, type OfflineQueueItem } from './items.ts'
import { changeItem } from './storedQueue.ts'

/** For writes such as "PUT /api/v1/staff-attendance/day", the function that builds the whole body before sending. */
export type Completions = readonly [writes: RegExp, fetchCompletion: () => Promise<Completion>][]

/** Sends a queued write. `replay` keeps the client from queueing it a second time if it fails. */
export async function flushAdminApiQueueItem(
  { id, payload, attempt }: OfflineQueueItem,
  completions: Completions = [],
): Promise<void> {
  if (!isAdminApiPayload(payload)) return
  const { path, body, recognise } = payload
  const method = payload.method.toUpperCase()
  if (!['POST', 'PATCH', 'PUT', 'DELETE'].includes(method)) {
    throw new Error(`Unsupported offline flush method: ${method}`)
  }
  const [, fetchCompletion] = completions.find(([writes]) => writes.test(`${method} ${path}`)) ?? []
  const complete = await fetchCompletion?.().catch(() => {
    throw unansweredError(NOT_FETCHED)
  })
  // The queue stores null for a missing body.
  const hasBody = method !== 'DELETE' && body !== null
  const replay = { attempt, keep: (next?: CreateAttempt) => changeItem(id, { attempt: next }) }
  try {
    await getAdminApiClient().request(path, { method, replay, recognise, complete, ...(hasBody && { body }) })
  } catch (error) {
    if (!hasLeftLists(payload, error)) throw error
  }
}
