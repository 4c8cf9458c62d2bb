import { isDeviceOnline } from '../online.ts'
import { flushSoon, settleAbandonedWrites } from './flush.ts'
import { forgetQueuedWrites, restoreOverwrittenWrites } from './queue.ts'
import { QUEUE_KEY, SYNC_META_KEY } from './storedQueue.ts'
import {
  announceSyncChange,
  countPendingOfflineWrites,
  currentPhase,
  IDLE_PHASE,
  OFFLINE_PHASE,
  setPhase,
} from './syncStatus.ts'

/** Sends what waits for the signed-in user: at the start of the page and after each sign-in. */
export function resumeOfflineSync(app?: string): void {
  announceSyncChange()
  if (countPendingOfflineWrites(app) > 0) flushSoon(app)
}

export function startOfflineAutoSync(app?: string): () => void {
  if (typeof window === 'undefined') return () => undefined

  const showOffline = () => setPhase(OFFLINE_PHASE)
  const onOnline = () => {
    if (currentPhase() === 'idle') setPhase(IDLE_PHASE)
    else announceSyncChange()
    flushSoon(app)
  }
  const onStorage = ({ key, newValue }: StorageEvent) => {
    if (key !== null && key !== QUEUE_KEY && key !== SYNC_META_KEY) return
    if (newValue === null) forgetQueuedWrites()
    announceSyncChange()
    void restoreOverwrittenWrites()
  }
  window.addEventListener('online', onOnline)
  window.addEventListener('offline', showOffline)
  window.addEventListener('storage', onStorage)

  void settleAbandonedWrites()
  if (isDeviceOnline()) resumeOfflineSync(app)
  else showOffline()

  return () => {
    window.removeEventListener('online', onOnline)
    window.removeEventListener('offline', showOffline)
    window.removeEventListener('storage', onStorage)
  }
}
