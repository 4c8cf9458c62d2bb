import { isDeviceOnline } from '../online.ts'
import { flushSoon, planNextFlush, refreshFailures, settleInterruptedWrites } from './flush.ts'
import { adoptEarlierQueue, isQueueKey } from './storedQueue.ts'
import {
  announceSyncChange,
  currentPhase,
  getOfflineSyncSnapshot,
  IDLE_PHASE,
  OFFLINE_PHASE,
  setPhase,
} from './syncStatus.ts'

/** Sends the signed-in user's waiting writes. Called when the page starts and after each sign-in. */
export function resumeOfflineSync(app?: string): void {
  announceSyncChange()
  const { pending, items } = getOfflineSyncSnapshot(app)
  // Writes that failed because of the connection or an ended session may succeed now.
  if (pending > 0 || items.some(({ triesAgain }) => triesAgain)) flushSoon(app)
}

export function startOfflineAutoSync(app?: string): () => void {
  if (typeof window === 'undefined') return () => undefined

  const showOffline = () => setPhase(OFFLINE_PHASE)
  const onOnline = () => {
    if (currentPhase() === 'idle') setPhase(IDLE_PHASE)
    else announceSyncChange()
    flushSoon(app)
  }
  const onStorage = ({ key }: StorageEvent) => {
    if (key !== null && !isQueueKey(key)) return
    announceSyncChange()
    refreshFailures()
    planNextFlush(app)
  }
  window.addEventListener('online', onOnline)
  window.addEventListener('offline', showOffline)
  window.addEventListener('storage', onStorage)

  adoptEarlierQueue()
  void settleInterruptedWrites()
  if (isDeviceOnline()) resumeOfflineSync(app)
  else showOffline()

  return () => {
    window.removeEventListener('online', onOnline)
    window.removeEventListener('offline', showOffline)
    window.removeEventListener('storage', onStorage)
  }
}
