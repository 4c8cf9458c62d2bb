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
  getOfflineSyncSnapshot,
  IDLE_PHASE,
  OFFLINE_PHASE,
  setPhase,
} from './syncStatus.ts'

const OFFLINE_SYNC_SUCCESS_HOLD_MS = 3200
const TO_DO_HOLD_MS = 15_000
const NEXT_FLUSH_DELAY_MS = 1000
/** How long to wait before what failed for a passing reason is tried again, the first time, the second … */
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
 * Sends the waiting writes, oldest first. Who asks during a flush gets the result of that one; what was not waiting when
 * it began goes with another.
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

/** Any tab may be the last one that is open, so each looks after what has to be tried again. */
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
  // After the choice: what this marks as failed, no retry has asked for.
  await settleInterruptedWrites()
  if (waiting.length === 0) {
    showFailures(app)
    return summary(app, 0)
  }

  clearTimeout(successTimer)
  let flushed = 0
  // Nobody needs to see each vain try.
  const showProgress = (current: number) => {
    if (flushed > 0 || !waiting.every(({ triesAgain }) => triesAgain)) showSyncing(current, waiting.length)
  }
  showProgress(0)
  let isSilent = false
  /** What the writes that were sent leave to the user: `afterwards`. */
  const toDo: string[] = []
  for (const [index, item] of waiting.entries()) {
    // The rest waits for the network rather than failing one by one. Its user may have signed out.
    if (!isDeviceOnline() || !ownedBy(app, signedInUserId())(item)) break
    showProgress(index + 1)
    const outcome = await deliverInTurn(item)
    if (outcome === 'sent') {
      flushed += 1
      const { afterwards } = item.payload
      if (typeof afterwards === 'string') toDo.push(`${item.subject ?? item.module} ${afterwards}.`)
    }
    // Each time anew, what the line swallows would hold up the others.
    if (outcome === 'cut-off' && (isSilent || item.attempts === 0)) break
    isSilent = outcome === 'cut-off'
  }
  roundsInVain = flushed > 0 ? 0 : roundsInVain + 1
  void forgetOldDeliveries()
  return finishFlush(app, flushed, waiting.length, toDo)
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
  const lastSyncedAt = flushed > 0 ? new Date().toISOString() : meta.lastSyncedAt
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
 * A write that counts as on its way while nobody works on its record was left so by a page that closed. It may have
 * arrived, like any other that got no answer.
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
