import { useState } from 'react'
import { type WaitingWrite, type WriteMatch, waitingWrites } from '../../core/offline/waitingWrites.ts'
import { useOfflineSnapshot } from './OfflineSyncProvider.tsx'

/**
 * The changes on this device that the service does not have yet, newest first. The service's own figures and lists lack
 * them. The array stays the same as long as the same changes wait.
 */
export function useWaitingWrites<Record>(isMeant: WriteMatch<Record>): readonly WaitingWrite<Record>[] {
  const { items } = useOfflineSnapshot('admin')
  const waiting = waitingWrites(isMeant, items)
  const [shown, show] = useState(waiting)
  if (shown.length === waiting.length && shown.every((write, index) => write === waiting[index])) return shown
  show(waiting)
  return waiting
}
