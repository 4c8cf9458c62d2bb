import { networkError } from '../api/error.ts'
import { signedInUserId } from '../auth/session.ts'
import { wasSent } from './deliveries.ts'
import { flushOfflineQueue, flushSoon, type OfflineFlushResult } from './flush.ts'
import { type OfflineQueueItem, ownedBy } from './items.ts'
import { addedHere, addItem, changeItem, readQueue, removeItem, saveQueue } from './storedQueue.ts'
import { announceSyncChange } from './syncStatus.ts'

const OFFLINE_QUEUE_MAX_ITEMS = 500

interface NewOfflineWrite extends Pick<OfflineQueueItem, 'app' | 'op' | 'module' | 'label' | 'payload' | 'subject'> {
  /** Who made the write; the signed-in user when absent. */
  userId?: string | null
}

/** Keeps a write until it can be sent. Throws when it cannot be kept: nobody may read "saved" for a lost change. */
export function enqueueOfflineWrite(write: NewOfflineWrite): OfflineQueueItem {
  const { app = 'admin', userId = signedInUserId(), ...content } = write
  const waiting = readQueue()
  // A clock that has been set back must not put this write before the earlier ones.
  const now = new Date(Math.max(Date.now(), Date.parse(waiting[0]?.createdAt ?? '') || 0))
  const item: OfflineQueueItem = {
    id: `oq-${now.getTime()}-${Math.random().toString(36).slice(2, 7).padEnd(5, '0')}`,
    ...content,
    createdAt: now.toISOString(),
    attempts: 0,
    status: 'pending',
    app,
    ...(userId && { userId }),
  }
  if (waiting.length >= OFFLINE_QUEUE_MAX_ITEMS) {
    throw networkError(`This change was not saved: ${waiting.length} changes already wait to be sent.`)
  }
  if (!addItem(item)) {
    throw networkError('This change was not saved: you are offline, and this device has no room left to keep it.')
  }
  announceSyncChange()
  flushSoon(app)
  return item
}

export function retryFailedOfflineWrites(app?: string): Promise<OfflineFlushResult> {
  const belongs = ownedBy(app, signedInUserId())
  saveQueue(
    readQueue().map((item) => {
      if (item.status !== 'failed' || !belongs(item)) return item
      const { lastError: _, ...rest } = item
      return { ...rest, status: 'pending' }
    }),
  )
  announceSyncChange()
  return flushOfflineQueue(app, { includeFailed: true })
}

/** Sends one failed write again, in its place among the others. */
export function retryOfflineWrite(id: string): Promise<OfflineFlushResult> {
  const app = readQueue().find((item) => item.id === id)?.app
  changeItem(id, { status: 'pending', lastError: undefined, mayHaveArrived: undefined })
  announceSyncChange()
  return flushOfflineQueue(app)
}

/** Gives up a write that has not been sent. */
export function discardOfflineWrite(id: string): void {
  removeItem(id)
  announceSyncChange()
}

/** Another tab has emptied the storage: nothing of it is to come back. */
export const forgetQueuedWrites = () => addedHere.clear()

/** Two tabs that save the list in the same moment leave only the later one's. What is missing then is put back. */
export async function restoreOverwrittenWrites(): Promise<void> {
  const isListed = (id: string) => readQueue().some((item) => item.id === id)
  for (const item of addedHere.values()) {
    if (isListed(item.id)) continue
    const isSent = await wasSent(item.id)
    if (isSent) addedHere.delete(item.id)
    if (isSent !== false || isListed(item.id)) continue
    addItem(item)
    announceSyncChange()
    flushSoon(item.app)
  }
}
