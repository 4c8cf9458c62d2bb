import { signedInUserId } from '../auth/session.ts'
import { isDeviceOnline } from '../online.ts'
import { ifTabLockFree, withTabLock } from '../tabLock.ts'
import { deliverInTurn, lockOfItem, markInterrupted } from './deliver.ts'
import { forgetOldDeliveries, wasSent } from './deliveries.ts'
import { ownedBy } from './items.ts'
import { readOfflineSyncMeta, readQueue, removeItem, saveOfflineSyncMeta } from './storedQueue.ts'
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

const OFFLINE_SYNC_SUCCESS_HOLD_MS = 3200
const NEXT_FLUSH_DELAY_MS = 1000
const FLUSH_LOCK = 'tavrin-offline-flush'

const failuresMessage = (count: number) => `${count} change(s) failed. Tap Retry to try again.`

export interface OfflineFlushResult {
  flushed: number
  failed: number
  remaining: number
  lastSyncedAt: string | null
}

let runningFlush: Promise<OfflineFlushResult> | null = null
let isFlushWanted = false
let successTimer: ReturnType<typeof setTimeout> | undefined

export function flushSoon(app: string | undefined): void {
  if (readOfflineSyncMeta().autoSync && isDeviceOnline()) void flushOfflineQueue(app)
}

/**
 * Sends the waiting writes, oldest first. Who asks during a flush gets the result of that one; what was not waiting when
 * it began goes with another.
 */
export function flushOfflineQueue(app?: string, { includeFailed = false } = {}): Promise<OfflineFlushResult> {
  if (runningFlush) isFlushWanted = true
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
    .filter((item) => item.status === 'pending' || (includeFailed && item.status === 'failed' && !item.mayHaveArrived))
    .toReversed()
  // After the choice: what this marks as failed, no retry has asked for.
  await settleInterruptedWrites()
  if (waiting.length === 0) {
    showFailures(app)
    return summary(app, 0)
  }

  clearTimeout(successTimer)
  showProgress(0, waiting.length)
  let flushed = 0
  for (const [index, item] of waiting.entries()) {
    // The rest waits for the network rather than failing one by one. Its user may have signed out.
    if (!isDeviceOnline() || !ownedBy(app, signedInUserId())(item)) break
    showProgress(index + 1, waiting.length)
    const outcome = await deliverInTurn(item)
    if (outcome === 'sent') flushed += 1
    if (outcome === 'cut-off') break
  }
  void forgetOldDeliveries()
  return finishFlush(app, flushed, waiting.length)
}

/** Failures are shown until none is left, however they were settled. */
export function refreshFailures(): void {
  if (currentPhase() === 'error') showFailures()
  // A page that was opened after they failed shows them too.
  else announceSyncChange()
}

function showFailures(app?: string): void {
  const failed = countFailedOfflineWrites(app)
  setPhase(failed > 0 ? { ...IDLE_PHASE, phase: 'error', lastMessage: failuresMessage(failed) } : IDLE_PHASE)
}

const showProgress = (current: number, total: number) =>
  setPhase({
    phase: 'syncing',
    progressCurrent: current,
    progressTotal: total,
    lastMessage: `Syncing ${current} of ${total}…`,
  })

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
 * A write that counts as on its way while nobody works on its record was left so by a page that closed. It may have
 * arrived, so only the user can say whether to send it again.
 */
export async function settleInterruptedWrites(): Promise<void> {
  for (const item of readQueue().filter(({ status }) => status === 'syncing')) {
    await ifTabLockFree(lockOfItem(item), async () => {
      if (await wasSent(item.id)) removeItem(item.id)
      else if (readQueue().find(({ id }) => id === item.id)?.status === 'syncing') markInterrupted(item)
      announceSyncChange()
    })
  }
}
