import { getAdminApiClient } from '../api/admin.ts'
import type { CreateAttempt } from '../api/create.ts'
import { NOT_FETCHED, networkError } from '../api/error.ts'
import { type Completion, type CompletionName, isAlreadyRemoved } from '../api/write.ts'
import { isAdminApiPayload, type OfflineQueueItem } from './items.ts'
import { changeItem } from './storedQueue.ts'

export type Completions = Readonly<Record<CompletionName, () => Promise<Completion>>>

/** Sends a queued write. `replay` keeps the client from queueing it a second time if it fails. */
export async function flushAdminApiQueueItem(
  { id, payload, attempt, userId }: OfflineQueueItem,
  completions?: Completions,
): Promise<void> {
  if (!isAdminApiPayload(payload)) return
  const { path, body, recognise, completion } = payload
  const method = payload.method.toUpperCase()
  if (!['POST', 'PATCH', 'PUT', 'DELETE'].includes(method)) {
    throw new Error(`Unsupported offline flush method: ${method}`)
  }
  const complete = completion && { [completion]: await fetchCompletion(completion, completions) }
  // The queue stores null for a missing body.
  const hasBody = method !== 'DELETE' && body !== null
  const replay = { userId, attempt, keep: (next?: CreateAttempt) => changeItem(id, { attempt: next }) }
  try {
    await getAdminApiClient().request(path, { method, replay, recognise, complete, ...(hasBody && { body }) })
  } catch (error) {
    if (!isAlreadyRemoved(payload, error)) throw error
  }
}

async function fetchCompletion(name: CompletionName, completions?: Completions): Promise<Completion> {
  const fetch = completions?.[name]
  // Do not send the incomplete body: it holds only the user's change, and would replace the rest of the record too.
  if (!fetch) throw new Error('This change needs a newer version of the application')
  return fetch().catch(() => {
    // Nothing was sent, so the write simply waits for another try.
    throw networkError(NOT_FETCHED)
  })
}
