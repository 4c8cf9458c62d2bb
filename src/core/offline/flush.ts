import { ApiClientError } from '../api/error.ts'
import { signedInUserId } from '../auth/session.ts'
import { isDeviceOnline } from '../online.ts'
import { ifTabLockFree, withTabLock } from '../tabLock.ts'
import { claimDelivery, forgetOldDeliveries, recordSent, wasSent } from './deliveries.ts'
import { isAdminApiPayload, type OfflineQueueItem, ownedBy } from './items.ts'
import { changeItem, readOfflineSyncMeta, readQueue, removeItem, saveOfflineSyncMeta } from './storedQueue.ts'
import {
  announceSyncChange,
  countFailedOfflineWrites,
  countPendingOfflineWrites,
  currentPhase,
  getLastOfflineSyncAt,
  IDLE_PHASE,
  OFFLINE_PHASE,
  setPhase,
} from './syncStatus.ts'

const OFFLINE_FLUSH_NO_HANDLER_DELAY_MS = 160
const OFFLINE_SYNC_SUCCESS_HOLD_MS = 3200
const NEXT_FLUSH_DELAY_MS = 1000
const FLUSH_LOCK = 'tavrin-offline-flush'

const INTERRUPTED_MESSAGE = 'Interrupted — check before you retry'
const failuresMessage = (count: number) => `${count} change(s) failed. Tap Retry to try again.`

export interface OfflineFlushResult {
  flushed: number
  failed: number
  remaining: number
  lastSyncedAt: string | null
}

type FlushHandler = (item: OfflineQueueItem) => Promise<unknown>

const handlers = new Map<string, FlushHandler>()
let runningFlush: Promise<OfflineFlushResult> | null = null
let isFlushWanted = false
let successTimer: ReturnType<typeof setTimeout> | undefined

export function registerOfflineFlushHandler(app: string, handler: FlushHandler): () => void {
  handlers.set(app, handler)
  return () => {
    if (handlers.get(app) === handler) handlers.delete(app)
  }
}

/** A flush sends only what was waiting when it began. What comes during one asks for another. */
export function flushSoon(app: string | undefined): void {
  if (!readOfflineSyncMeta().autoSync || !isDeviceOnline()) return
  if (runningFlush) isFlushWanted = true
  else void flushOfflineQueue(app)
}

/** Sends the waiting writes, oldest first. Who asks during a flush gets the result of that one. */
export function flushOfflineQueue(app?: string, { includeFailed = false } = {}): Promise<OfflineFlushResult> {
  // The running one has passed by what a retry has just set to waiting.
  if (runningFlush && includeFailed) isFlushWanted = true
  runningFlush ??= flush(app, includeFailed).finally(() => {
    runningFlush = null
    if (isFlushWanted) setTimeout(() => flushSoon(app), NEXT_FLUSH_DELAY_MS)
    isFlushWanted = false
  })
  return runningFlush
}

async function flush(app: string | undefined, includeFailed: boolean): Promise<OfflineFlushResult> {
  if (isDeviceOnline()) return withTabLock(FLUSH_LOCK, () => replayQueue(app, includeFailed))
  setPhase(OFFLINE_PHASE)
  return summary(app, 0)
}

function summary(app: string | undefined, flushed: number): OfflineFlushResult {
  const failed = countFailedOfflineWrites(app)
  return { flushed, failed, remaining: failed + countPendingOfflineWrites(app), lastSyncedAt: getLastOfflineSyncAt() }
}

async function replayQueue(app: string | undefined, includeFailed: boolean): Promise<OfflineFlushResult> {
  const waiting = readQueue()
    .filter(ownedBy(app, signedInUserId()))
    .filter((item) => item.status === 'pending' || (includeFailed && item.status === 'failed'))
    .filter(canReplay)
    // The list stands newest first, also among writes of the same moment.
    .reverse()
    .sort((a, b) => (a.createdAt < b.createdAt ? -1 : Number(a.createdAt > b.createdAt)))
  // After the choice: what this marks as failed, no retry has asked for.
  await settleInterruptedWrites()
  if (waiting.length === 0) {
    const failed = countFailedOfflineWrites(app)
    setPhase(failed > 0 ? { ...IDLE_PHASE, phase: 'error', lastMessage: failuresMessage(failed) } : IDLE_PHASE)
    return summary(app, 0)
  }

  clearTimeout(successTimer)
  showProgress(0, waiting.length)
  let flushed = 0
  for (const [index, { id }] of waiting.entries()) {
    // The rest waits for the network rather than failing one by one.
    if (!isDeviceOnline()) break
    const item = readQueue().find((stored) => stored.id === id)
    // Meanwhile another tab may have sent it, or its user may have signed out.
    if (!item || item.status === 'syncing' || !ownedBy(app, signedInUserId())(item) || !canReplay(item)) continue
    changeItem(id, { status: 'syncing' })
    showProgress(index + 1, waiting.length)
    const outcome = await deliver(item)
    announceSyncChange()
    if (outcome === 'sent') flushed += 1
    // A later write must not overtake one that may well succeed next time.
    if (outcome === 'cut-off') break
  }
  void forgetOldDeliveries()
  return finishFlush(app, flushed, waiting.length)
}

const showProgress = (current: number, total: number) =>
  setPhase({
    phase: 'syncing',
    progressCurrent: current,
    progressTotal: total,
    lastMessage: `Syncing ${current} of ${total}…`,
  })

/** A request to the service must never pass for sent because nobody was there to send it. */
const canReplay = (item: OfflineQueueItem) => handlers.has(item.app ?? 'admin') || !isAdminApiPayload(item.payload)

/** "cut-off": there was no answer or no session, so the next writes would fare no better. */
async function deliver(item: OfflineQueueItem): Promise<'sent' | 'failed' | 'cut-off'> {
  // Taken before anything is waited for: a sign-out takes it away.
  const replay = handlers.get(item.app ?? 'admin') ?? replayNothing
  try {
    const claim = await claimDelivery(item)
    if (claim === 'interrupted') throw new Error(INTERRUPTED_MESSAGE)
    if (claim === 'yes') await replay(item)
  } catch (error) {
    markFailed(item, (error instanceof Error && error.message.trim()) || 'Sync failed')
    return error instanceof ApiClientError && (error.status === 0 || error.status === 401) ? 'cut-off' : 'failed'
  }
  await recordSent(item)
  removeItem(item.id)
  return 'sent'
}

const replayNothing = () => new Promise((resolve) => setTimeout(resolve, OFFLINE_FLUSH_NO_HANDLER_DELAY_MS))

function markFailed({ id, attempts }: OfflineQueueItem, lastError: string): void {
  const failure = { status: 'failed', attempts: attempts + 1 } as const
  // A full device has no room for the reason.
  if (!changeItem(id, { ...failure, lastError })) changeItem(id, failure)
}

function finishFlush(app: string | undefined, flushed: number, total: number): OfflineFlushResult {
  const meta = readOfflineSyncMeta()
  const failed = countFailedOfflineWrites(app)
  const lastSyncedAt = flushed > 0 ? new Date().toISOString() : meta.lastSyncedAt
  saveOfflineSyncMeta({ ...meta, lastSyncedAt, lastFlushOk: failed === 0 })
  const progress = { progressCurrent: flushed, progressTotal: total }
  if (failed > 0) {
    setPhase({ ...progress, phase: 'error', lastMessage: failuresMessage(failed) })
  } else if (!isDeviceOnline()) {
    setPhase(OFFLINE_PHASE)
  } else if (flushed > 0) {
    setPhase({ ...progress, phase: 'success', lastMessage: 'All changes synced successfully.' })
    successTimer = setTimeout(() => {
      if (currentPhase() === 'success') setPhase(IDLE_PHASE)
    }, OFFLINE_SYNC_SUCCESS_HOLD_MS)
  } else {
    setPhase(IDLE_PHASE)
  }
  return summary(app, flushed)
}

/**
 * Call only while no tab is flushing: a write that still counts as on its way was left so by a page that closed. It may
 * have arrived, so only the user can say whether to send it again.
 */
async function settleInterruptedWrites(): Promise<void> {
  for (const item of readQueue().filter(({ status }) => status === 'syncing')) {
    if (await wasSent(item.id)) removeItem(item.id)
    else markFailed(item, INTERRUPTED_MESSAGE)
    announceSyncChange()
  }
}

/** Settles what an earlier page left behind, unless a flush is at work here or in another tab. */
export async function settleAbandonedWrites(): Promise<void> {
  if (!runningFlush) await ifTabLockFree(FLUSH_LOCK, settleInterruptedWrites)
}
