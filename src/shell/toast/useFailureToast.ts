import { useCallback } from 'react'
import { formatApiErrorMessage, isQueuedOffline } from '../../core/api/error.ts'
import { getOfflineSyncSnapshot, subscribeOfflineSync } from '../../core/offline/syncStatus.ts'
import { useToast } from './useToast.ts'

/**
 * Calls a function once all changes are sent. It removes the message "Saved offline", which would otherwise still be
 * shown above "All changes synced".
 */
function onceAllIsSent(act: () => void) {
  const stop = subscribeOfflineSync(() => {
    if (getOfflineSyncSnapshot().items.length > 0) return
    stop()
    act()
  })
}

/**
 * Returns a function that shows why a change was not made, or that it waits on the device for the network. That function
 * returns another one, which removes the message early.
 */
export function useFailureToast() {
  const toast = useToast()
  return useCallback(
    (error: unknown, fallback: string) => {
      const isQueued = isQueuedOffline(error)
      const dismiss = toast(formatApiErrorMessage(error, fallback), isQueued ? 'info' : 'error')
      if (isQueued) onceAllIsSent(dismiss)
      return dismiss
    },
    [toast],
  )
}
