import { createContext, type ReactNode, useContext, useEffect, useMemo, useState, useSyncExternalStore } from 'react'
import { startOfflineAutoSync } from '../../core/offline/autoSync.ts'
import { flushOfflineQueue } from '../../core/offline/flush.ts'
import type { OfflineQueueItem } from '../../core/offline/items.ts'
import { retryFailedOfflineWrites } from '../../core/offline/queue.ts'
import {
  getOfflineSyncSnapshot,
  type OfflineSyncSnapshot,
  subscribeOfflineSync,
} from '../../core/offline/syncStatus.ts'
import { WaitingChangesDialog } from './WaitingChangesDialog.tsx'

/** "New fee payment", "Delete student": says what a write does, without the person or record that it concerns. */
export type NameOfWrite = (item: Pick<OfflineQueueItem, 'payload' | 'module'>) => string

export interface OfflineSync {
  app: string
  nameOfWrite: NameOfWrite
  snapshot: OfflineSyncSnapshot
  syncNow: () => ReturnType<typeof flushOfflineQueue>
  retryFailed: () => ReturnType<typeof retryFailedOfflineWrites>
  /** Opens the list of what has not been sent. */
  showChanges: () => void
}

const OfflineSyncContext = createContext<OfflineSync | null>(null)

export const useOfflineSync = () => useContext(OfflineSyncContext)

export const useOfflineSnapshot = (app: string) =>
  useSyncExternalStore(subscribeOfflineSync, () => getOfflineSyncSnapshot(app))

interface OfflineSyncProviderProps extends Pick<OfflineSync, 'app' | 'nameOfWrite'> {
  children: ReactNode
}

/** Shows one application's waiting writes to the screens inside, and sends them whenever there is a network. */
export function OfflineSyncProvider({ app, nameOfWrite, children }: OfflineSyncProviderProps) {
  const snapshot = useOfflineSnapshot(app)
  const [showsChanges, setShowsChanges] = useState(false)
  useEffect(() => startOfflineAutoSync(app), [app])
  const sync = useMemo(
    () => ({
      app,
      nameOfWrite,
      snapshot,
      syncNow: () => flushOfflineQueue(app),
      retryFailed: () => retryFailedOfflineWrites(app),
      showChanges: () => setShowsChanges(true),
    }),
    [app, nameOfWrite, snapshot],
  )
  return (
    <OfflineSyncContext value={sync}>
      {children}
      {showsChanges && <WaitingChangesDialog sync={sync} onClose={() => setShowsChanges(false)} />}
    </OfflineSyncContext>
  )
}
