import { createContext, type ReactNode, useContext, useEffect, useMemo, useState, useSyncExternalStore } from 'react'
import { startOfflineAutoSync } from '../../core/offline/autoSync.ts'
import { flushOfflineQueue } from '../../core/offline/flush.ts'
import { retryFailedOfflineWrites } from '../../core/offline/queue.ts'
import {
  getOfflineSyncSnapshot,
  type OfflineSyncSnapshot,
  subscribeOfflineSync,
} from '../../core/offline/syncStatus.ts'
import { WaitingChangesDialog } from './WaitingChangesDialog.tsx'

export interface OfflineSync {
  app: string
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

/** Shows one application's waiting writes to the screens inside, and sends them whenever there is a network. */
export function OfflineSyncProvider({ app, children }: { app: string; children: ReactNode }) {
  const snapshot = useOfflineSnapshot(app)
  const [showsChanges, setShowsChanges] = useState(false)
  useEffect(() => startOfflineAutoSync(app), [app])
  const sync = useMemo(
    () => ({
      app,
      snapshot,
      syncNow: () => flushOfflineQueue(app),
      retryFailed: () => retryFailedOfflineWrites(app),
      showChanges: () => setShowsChanges(true),
    }),
    [app, snapshot],
  )
  return (
    <OfflineSyncContext value={sync}>
      {children}
      {showsChanges && <WaitingChangesDialog sync={sync} onClose={() => setShowsChanges(false)} />}
    </OfflineSyncContext>
  )
}
