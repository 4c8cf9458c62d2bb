import { signedInUserId } from '../auth/session.ts'
import { isDeviceOnline } from '../online.ts'
import { ifTabLockFree, withTabLock } from '../tabLock.ts'
import { currentDate } from '../timing/clock.ts'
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
  getOfflineSyncSnapshot,
  IDLE_PHASE,
  OFFLINE_PHASE,
  setPhase,
} from './syncStatus.ts'

const OFFLINE_SYNC_SUCCESS_HOLD_MS = 3200
const TO_DO_HOLD_MS = 15_000
const NEXT_FLUSH_DELAY_MS = 1000
/** Delays before writes that failed for a temporary reason are sent again. The last delay repeats. */
const TRY_AGAIN_MS = [5000, 10_000, 20_000, 30_000]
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
let nextFlush: ReturnType<typeof setTimeout> | undefined
let roundsInVain = 0
let successTimer: ReturnType<typeof setTimeout> | undefined

export function flushSoon(app: string | undefined): void {
  if (readOfflineSyncMeta().autoSync && isDeviceOnline()) void flushOfflineQueue(app)
}

/**
 * Sends the waiting writes, oldest first. A call during a running flush gets the result of that flush, and another
 * flush follows for writes queued in the meantime.
 */
export function flushOfflineQueue(app?: string, { includeFailed = false } = {}): Promise<OfflineFlushResult> {
  if (runningFlush) isFlushWanted = true
  clearTimeout(nextFlush)
  runningFlush ??= flush(app, includeFailed).finally(() => {
    runningFlush = null
    planNextFlush(app)
  })
  return runningFlush
}

/**
 * Schedules a flush if one was requested during the last one, or if failed writes are to be retried. Every tab does
 * this, because any of them may soon be the only one open.
 */
export function planNextFlush(app: string | undefined): void {
  if (runningFlush) return
  clearTimeout(nextFlush)
  const isWanted = isFlushWanted
  isFlushWanted = false
  const triesAgain = getOfflineSyncSnapshot(app).items.some((item) => item.triesAgain)
  if (!isWanted && !triesAgain) return
  const delay = isWanted ? NEXT_FLUSH_DELAY_MS : TRY_AGAIN_MS[Math.min(roundsInVain, TRY_AGAIN_MS.length - 1)]
  nextFlush = setTimeout(() => flushSoon(app), delay)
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
    .filter(
      ({ status, triesAgain, mayHaveArrived }) =>
        status === 'pending' || triesAgain || (includeFailed && status === 'failed' && !mayHaveArrived),
    )
    .toReversed()
  // Must come after `waiting` is chosen: it marks interrupted writes as failed, which this flush must not send.
  await settleInterruptedWrites()
  if (waiting.length === 0) {
    showFailures(app)
    return summary(app, 0)
  }

  clearTimeout(successTimer)
  let flushed = 0
  // Automatic retries show no progress until one of them succeeds.
  const showProgress = (current: number) => {
    if (flushed > 0 || !waiting.every(({ triesAgain }) => triesAgain)) showSyncing(current, waiting.length)
  }
  showProgress(0)
  let wasCutOff = false
  /** What the user still has to do for the sent writes, from their `afterwards`. */
  const toDo: string[] = []
  for (const [index, item] of waiting.entries()) {
    // Stop when the network is gone or the user has signed out: the remaining writes then stay pending instead of
    // failing.
    if (!isDeviceOnline() || !ownedBy(app, signedInUserId())(item)) break
    showProgress(index + 1)
    const outcome = await deliverInTurn(item)
    if (outcome === 'sent') {
      flushed += 1
      const { afterwards } = item.payload
      if (typeof afterwards === 'string') toDo.push(`${item.subject ?? item.module} ${afterwards}.`)
    }
    // Stop if this write got no answer, because the next writes would fail too. A write that has failed before stops
    // the flush only if the write before it got no answer either: otherwise a write that always times out would block
    // all others.
    if (outcome === 'cut-off' && (wasCutOff || item.attempts === 0)) break
    wasCutOff = outcome === 'cut-off'
  }
  roundsInVain = flushed > 0 ? 0 : roundsInVain + 1
  void forgetOldDeliveries()
  return finishFlush(app, flushed, waiting.length, toDo)
}

/** Updates the failure message after failed writes were sent or discarded, here or in another tab. */
export function refreshFailures(): void {
  if (currentPhase() === 'error') showFailures()
  // A page that was opened after the failures shows no message, but the number of failed writes, which may have
  // changed.
  else announceSyncChange()
}

function showFailures(app?: string): void {
  const failed = countFailedOfflineWrites(app)
  setPhase(failed > 0 ? { ...IDLE_PHASE, phase: 'error', lastMessage: failuresMessage(failed) } : IDLE_PHASE)
}

const showSyncing = (current: number, total: number) =>
  setPhase({
    phase: 'syncing',
    progressCurrent: current,
    progressTotal: total,
    lastMessage: `Syncing ${current} of ${total}…`,
  })

function finishFlush(
  app: string | undefined,
  flushed: number,
  total: number,
  toDo: readonly string[],
): OfflineFlushResult {
  const meta = readOfflineSyncMeta()
  const failed = countFailedOfflineWrites(app)
  const lastSyncedAt = flushed > 0 ? currentDate().toISOString() : meta.lastSyncedAt
  saveOfflineSyncMeta({ ...meta, lastSyncedAt, lastFlushOk: failed === 0 })
  const progress = { progressCurrent: flushed, progressTotal: total }
  if (failed > 0) {
    setPhase({ ...progress, phase: 'error', lastMessage: failuresMessage(failed) })
  } else if (!isDeviceOnline()) {
    setPhase(OFFLINE_PHASE)
  } else if (flushed > 0) {
    const lastMessage = toDo.length > 0 ? `Changes synced. ${toDo.join(' ')}` : 'All changes synced successfully.'
    setPhase({ ...progress, phase: 'success', lastMessage })
    successTimer = setTimeout(
      () => {
        if (currentPhase() === 'success') setPhase(IDLE_PHASE)
      },
      toDo.length > 0 ? TO_DO_HOLD_MS : OFFLINE_SYNC_SUCCESS_HOLD_MS,
    )
  } else {
    setPhase(IDLE_PHASE)
  }
  return summary(app, flushed)
}

/**
 * Handles writes that a closed page left with the status "syncing": no tab holds the lock of their record. Removes
 * those that are known to be sent, and marks the others as interrupted, because they may have arrived.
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
