import { signedInUserId } from '../auth/session.ts'
import { isDeviceOnline } from '../online.ts'
import { type OfflineQueueItem, ownedBy } from './items.ts'
import { type OfflineSyncMeta, readOfflineSyncMeta, readWholeQueue, saveOfflineSyncMeta } from './storedQueue.ts'

interface SyncPhase {
  phase: 'idle' | 'syncing' | 'success' | 'error'
  progressCurrent: number
  progressTotal: number
  lastMessage: string | null
}

export interface OfflineSyncSnapshot extends SyncPhase {
  online: boolean
  /** Writes that wait or are being sent. */
  pending: number
  failed: number
  items: readonly OfflineQueueItem[]
  meta: OfflineSyncMeta
}

export const IDLE_PHASE: SyncPhase = { phase: 'idle', progressCurrent: 0, progressTotal: 0, lastMessage: null }

export const OFFLINE_PHASE: SyncPhase = {
  ...IDLE_PHASE,
  lastMessage: "You're offline. Changes will sync automatically when internet is available.",
}

let phase = IDLE_PHASE
const listeners = new Set<() => void>()
const snapshots = new Map<string, OfflineSyncSnapshot>()

export const currentPhase = () => phase.phase

export function setPhase(next: SyncPhase): void {
  phase = next
  announceSyncChange()
}

export function announceSyncChange(): void {
  snapshots.clear()
  for (const listener of listeners) listener()
  globalThis.window?.dispatchEvent(new Event('tavrin-offline-sync-changed'))
}

export function subscribeOfflineSync(listener: () => void): () => void {
  listeners.add(listener)
  return () => {
    listeners.delete(listener)
  }
}

/**
 * The state for the status controls. Returns the same object until something changes, so that they do not re-render.
 */
export function getOfflineSyncSnapshot(app?: string): OfflineSyncSnapshot {
  const userId = signedInUserId()
  const key = JSON.stringify([app, userId])
  const cached = snapshots.get(key)
  if (cached) return cached
  const items = readWholeQueue().filter(ownedBy(app, userId))
  const failed = items.filter(({ status }) => status === 'failed').length
  const snapshot = {
    ...phase,
    online: isDeviceOnline(),
    pending: items.length - failed,
    failed,
    items,
    meta: readOfflineSyncMeta(),
  }
  snapshots.set(key, snapshot)
  return snapshot
}

export const countPendingOfflineWrites = (app?: string) => getOfflineSyncSnapshot(app).pending
export const countFailedOfflineWrites = (app?: string) => getOfflineSyncSnapshot(app).failed
export const getLastOfflineSyncAt = () => readOfflineSyncMeta().lastSyncedAt

export function setOfflineAutoSync(autoSync: boolean): OfflineSyncMeta {
  const meta = { ...readOfflineSyncMeta(), autoSync }
  saveOfflineSyncMeta(meta)
  announceSyncChange()
  return meta
}
