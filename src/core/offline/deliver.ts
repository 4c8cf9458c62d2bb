import { LookalikeError, StillArrivingError } from '../api/create.ts'
import { ApiClientError, isAnswerLost, NOT_FETCHED, unansweredError } from '../api/error.ts'
import { withRateLimitRetry } from '../api/lists.ts'
import { type ApiWrite, isRepeatable } from '../api/write.ts'
import { withTabLock } from '../tabLock.ts'
import { claimDelivery, recordSent } from './deliveries.ts'
import { isAdminApiPayload, type OfflineQueueItem } from './items.ts'
import { recordOf, remainderAfter } from './order.ts'
import { changeItem, readQueue, removeItem, saveItem } from './storedQueue.ts'
import { announceSyncChange } from './syncStatus.ts'

const OFFLINE_FLUSH_NO_HANDLER_DELAY_MS = 160
const INTERRUPTED_MESSAGE = 'Interrupted because the page was closed'

type FlushHandler = (item: OfflineQueueItem) => Promise<unknown>

const handlers = new Map<string, FlushHandler>()

export function registerOfflineFlushHandler(app: string, handler: FlushHandler): () => void {
  handlers.set(app, handler)
  return () => {
    if (handlers.get(app) === handler) handlers.delete(app)
  }
}

const replayNothing = () => new Promise((resolve) => setTimeout(resolve, OFFLINE_FLUSH_NO_HANDLER_DELAY_MS))

/** An API write stays in the queue while no handler is registered: `replayNothing` would mark it as sent. */
const canReplay = (item: OfflineQueueItem) => handlers.has(item.app ?? 'admin') || !isAdminApiPayload(item.payload)

/** Name of the lock that a tab holds while it changes the record or sends a waiting change of it. */
export const lockOfRecord = (record: string) => `tavrin-record ${record}`

const recordOfItem = ({ id, payload }: OfflineQueueItem) => (isAdminApiPayload(payload) && recordOf(payload)) || id
export const lockOfItem = (item: OfflineQueueItem) => lockOfRecord(recordOfItem(item))

/** The user's queued writes of a record, failed ones included, oldest first. */
export const waitingFor = (record: string, userId: string | null) =>
  readQueue()
    .filter((item) => recordOfItem(item) === record && (item.userId === undefined || item.userId === userId))
    .toReversed()

/**
 * Prepares a write to be sent before earlier writes of the same record that are still in the queue. Removes the fields
 * that the new write sets from the earlier writes, so that these cannot bring back older values later. Returns a
 * function that restores the earlier writes, or null if one of them has to be sent first.
 */
export function overtakeEarlier(write: ApiWrite, earlier: readonly OfflineQueueItem[]): (() => void) | null {
  const changes = earlier.map((item) => ({ item, left: remainderAfter(item.payload as unknown as ApiWrite, write) }))
  if (changes.some(({ left }) => left === 'first')) return null
  const changed = changes.filter(({ item, left }) => left !== (item.payload as unknown))
  for (const { item, left } of changed) {
    if (left) changeItem(item.id, { payload: { ...item.payload, ...(left as ApiWrite) } })
    else removeItem(item.id)
  }
  return () => {
    for (const { item } of changed) saveItem(item)
  }
}

/**
 * "behind": not sent, because an earlier change of the record comes first, or because the item is gone, already being
 * sent or without a handler. "cut-off": there was no answer or no valid session, so the next writes would fail too.
 */
type Outcome = 'sent' | 'failed' | 'behind' | 'cut-off'

export const deliverInTurn = (item: OfflineQueueItem) => withTabLock(lockOfItem(item), () => deliver(item))

/** Sends a queued write. Call this only while holding the lock of its record, see `lockOfItem`. */
export async function deliver({ id, userId }: OfflineQueueItem): Promise<Outcome> {
  // Read the item again: another tab may have sent it in the meantime.
  const item = readQueue().find((stored) => stored.id === id)
  if (!item || item.status === 'syncing' || !canReplay(item)) return 'behind'
  const earlier = waitingFor(recordOfItem(item), userId ?? null).filter(({ createdAt }) => createdAt < item.createdAt)
  const undo = overtakeEarlier(item.payload as unknown as ApiWrite, earlier)
  if (!undo) return 'behind'
  changeItem(id, { status: 'syncing' })
  announceSyncChange()
  const outcome = await send(item, undo)
  announceSyncChange()
  return outcome
}

async function send(item: OfflineQueueItem, onRefused: () => void): Promise<Outcome> {
  // Get the handler before the first `await`, because a sign-out unregisters it.
  const replay = handlers.get(item.app ?? 'admin') ?? replayNothing
  try {
    const claim = await claimDelivery(item)
    if (claim === 'interrupted') return markInterrupted(item)
    if (claim === 'yes') await withRateLimitRetry(() => replay(item), 3, isBusy)
  } catch (error) {
    if (!isAnswerLost(error)) onRefused()
    markFailed(item, error)
    // `NOT_FETCHED` means that code for this write could not be loaded, such as after a new release. The service can
    // still be reached, so go on with the next writes.
    const isCutOff = error instanceof ApiClientError && [0, 401].includes(error.status) && error.message !== NOT_FETCHED
    return isCutOff ? 'cut-off' : 'failed'
  }
  await recordSent(item)
  removeItem(item.id)
  return 'sent'
}

export function markInterrupted(item: OfflineQueueItem): Outcome {
  markFailed(item, unansweredError(INTERRUPTED_MESSAGE))
  return 'failed'
}

const isBusy = (error: unknown) => error instanceof ApiClientError && [429, 503].includes(error.status)

/** True when the connection, the session or a busy service caused the failure, so the same write may succeed later. */
const isPassing = (error: unknown) =>
  error instanceof StillArrivingError ||
  (error instanceof ApiClientError && [0, 401, 429, 502, 503, 504].includes(error.status))

function markFailed({ id, payload, attempts }: OfflineQueueItem, error: unknown): void {
  const isLookalike = error instanceof LookalikeError
  // The write may have been done, and repeating it could make a second record, such as a payment. The user has to
  // decide.
  const isForUser = isLookalike || (isAnswerLost(error) && isAdminApiPayload(payload) && !isRepeatable(payload))
  const failure = {
    status: 'failed',
    attempts: attempts + 1,
    mayHaveArrived: isForUser || undefined,
    triesAgain: (!isForUser && isPassing(error)) || undefined,
  } as const
  const lastError = (error instanceof Error && error.message.trim()) || 'Sync failed'
  // When storage is full, save the failure without its message.
  if (!changeItem(id, { ...failure, lastError, ...(isLookalike && { found: error.found }) })) changeItem(id, failure)
}
