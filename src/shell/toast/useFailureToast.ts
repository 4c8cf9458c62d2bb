import { useCallback } from 'react'
import { formatApiErrorMessage, isQueuedOffline, SessionOverError } from '../../core/api/error.ts'
import { signedInUserId } from '../../core/auth/session.ts'
import { getOfflineSyncSnapshot, subscribeOfflineSync } from '../../core/offline/syncStatus.ts'
import { useToast } from './useToast.ts'

/**
 * Calls a function once all changes are sent. It removes the message "Saved offline", which would otherwise still be
 * shown above "All changes synced".
 */
function onceAllIsSent(act: () => void) {
  const stop = subscribeOfflineSync(() => {
    // After a sign-out, the user's changes still wait, but are no longer listed.
    if (signedInUserId() === null || getOfflineSyncSnapshot().items.length > 0) return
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
      // The service's own message, "Unauthorized", does not say that the change is lost.
      const text =
        error instanceof SessionOverError
          ? `${fallback}: the session has ended`
          : formatApiErrorMessage(error, fallback)
      const dismiss = toast(text, isQueued ? 'info' : 'error')
      if (isQueued) onceAllIsSent(dismiss)
      return dismiss
    },
    [toast],
  )
}
