import { networkError } from '../api/error.ts'
import { signedInUserId } from '../auth/session.ts'
import { currentTime } from '../timing/clock.ts'
import { recordSent } from './deliveries.ts'
import { flushOfflineQueue, flushSoon, type OfflineFlushResult, refreshFailures } from './flush.ts'
import { isAdminApiPayload, type OfflineQueueItem, ownedBy } from './items.ts'
import { isSameCreate } from './order.ts'
import { STORED_VERSION } from './storedFormat.ts'
import { addItem, changeItem, readQueue, readWholeQueue, removeItem } from './storedQueue.ts'
import { announceSyncChange } from './syncStatus.ts'

const OFFLINE_QUEUE_MAX_ITEMS = 500
const UNANSWERED_MESSAGE = 'No answer — check whether it arrived before you send it again'

interface NewOfflineWrite
  extends Pick<
    OfflineQueueItem,
    'app' | 'op' | 'module' | 'label' | 'payload' | 'subject' | 'mayHaveArrived' | 'attempt' | 'found'
  > {
  /** Who made the write; the signed-in user when absent. */
  userId?: string | null
}

/**
 * Stores a write until it can be sent. Throws when it cannot be stored, so that no screen reports a lost change as
 * saved.
 */
export function enqueueOfflineWrite(write: NewOfflineWrite): OfflineQueueItem {
  const { app = 'admin', userId = signedInUserId(), ...content } = write
  const waiting = readQueue()
  // The queue is sorted by this time, so it must be later than that of all waiting writes, even if the clock was set
  // back.
  const now = new Date(Math.max(currentTime(), (Date.parse(waiting[0]?.createdAt ?? '') || 0) + 1))
  const item: OfflineQueueItem = {
    id: `oq-${now.getTime()}-${Math.random().toString(36).slice(2, 7).padEnd(5, '0')}`,
    version: STORED_VERSION,
    ...content,
    createdAt: now.toISOString(),
    attempts: 0,
    status: 'pending',
    app,
    ...(userId && { userId }),
    ...((write.mayHaveArrived || write.found) && {
      status: 'failed',
      mayHaveArrived: true,
      lastError: UNANSWERED_MESSAGE,
    }),
  }
  if (waiting.length >= OFFLINE_QUEUE_MAX_ITEMS) {
    throw networkError(`This change was not saved: ${waiting.length} changes are already waiting to be sent.`)
  }
  if (!addItem(item)) {
    throw networkError('This change was not saved: you are offline, and this device is out of storage space.')
  }
  for (const earlier of waiting.filter(isReplacedBy(item))) forget(earlier)
  announceSyncChange()
  flushSoon(app)
  return item
}

/** Sends failed writes again, except those that may have arrived: the user decides about each of them. */
export function retryFailedOfflineWrites(app?: string): Promise<OfflineFlushResult> {
  const failed = readQueue().filter((item) => item.status === 'failed' && !item.mayHaveArrived)
  for (const { id } of failed.filter(ownedBy(app, signedInUserId()))) changeItem(id, WAITING_AGAIN)
  announceSyncChange()
  return flushOfflineQueue(app, { includeFailed: true })
}

const WAITING_AGAIN = { status: 'pending', lastError: undefined, triesAgain: undefined } as const

/**
 * Sends one failed write again, in its original order. The user has decided that none of the `found` records is the one
 * that this write creates.
 */
export function retryOfflineWrite(id: string): Promise<OfflineFlushResult> {
  const item = readQueue().find((stored) => stored.id === id)
  const app = item?.app
  const settled = item?.mayHaveArrived && { mayHaveArrived: undefined, found: undefined, attempt: undefined }
  changeItem(id, { ...WAITING_AGAIN, ...settled })
  announceSyncChange()
  return flushOfflineQueue(app)
}

/** Removes a write from the queue, and sends those that had to wait behind it. */
export function discardOfflineWrite(id: string): void {
  const item = readWholeQueue().find((stored) => stored.id === id)
  if (!item) return
  forget(item)
  announceSyncChange()
  refreshFailures()
  flushSoon(item.app)
}

function forget(item: OfflineQueueItem): void {
  // Record the item as sent, because another tab may still see it and must not send it.
  void recordSent(item)
  removeItem(item.id)
}

/** True when the new item is a later version of the same create by the same user. */
const isReplacedBy =
  ({ payload: later, userId }: OfflineQueueItem) =>
  (earlier: OfflineQueueItem) =>
    earlier.userId === userId &&
    isAdminApiPayload(earlier.payload) &&
    isAdminApiPayload(later) &&
    isSameCreate(earlier.payload, later)
