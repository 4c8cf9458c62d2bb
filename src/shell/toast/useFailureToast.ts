import { useCallback } from 'react'
import { formatApiErrorMessage, isQueuedOffline } from '../../core/api/error.ts'
import { getOfflineSyncSnapshot, subscribeOfflineSync } from '../../core/offline/syncStatus.ts'
import { useToast } from './useToast.ts'

/**
 * Removes the message "Saved offline" once all changes are sent, so that it is not shown above "All changes synced".
 */
function onceAllIsSent(act: () => void) {
  const stop = subscribeOfflineSync(() => {
    if (getOfflineSyncSnapshot().items.length > 0) return
    stop()
    act()
  })
}

/**
 * Shows why a change was not made. Returns whether the change waits on the device for the network instead: its dialog
 * can then close, because sending it again would make it twice.
 */
export function useFailureToast() {
  const toast = useToast()
  return useCallback(
    (error: unknown, fallback: string) => {
      const isQueued = isQueuedOffline(error)
      const dismiss = toast(formatApiErrorMessage(error, fallback), isQueued ? 'info' : 'error')
      if (isQueued) onceAllIsSent(dismiss)
      return isQueued
    },
    [toast],
  )
}
