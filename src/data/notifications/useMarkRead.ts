import { useQueryClient } from '@tanstack/react-query'
import { useCallback } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { refreshChanged } from '../../core/query/invalidate.ts'
import { tellOtherTabs } from '../../core/query/otherTabs.ts'
import { useFailureToast } from '../../shell/toast/useFailureToast.ts'
import type { AppNotification } from './notifications.ts'
import { markNotificationReadInCache, updateNotificationFlags } from './notificationWrites.ts'

/**
 * Returns a function that marks a notification as read in the background. Several requests can run at the same time.
 */
export function useMarkRead(instituteId: Uuid | null) {
  const cache = useQueryClient()
  const toastFailure = useFailureToast()

  return useCallback(
    async ({ id, unread }: AppNotification) => {
      if (!instituteId || !unread) return
      const changed = { instituteId, changes: ['notifications'] } as const
      await markNotificationReadInCache(cache, instituteId, id)
      try {
        await updateNotificationFlags(id, { read: true })
        // Mark it again, because the list may have been reloaded before the service had saved the change.
        await markNotificationReadInCache(cache, instituteId, id)
        tellOtherTabs(changed)
      } catch (error) {
        toastFailure(error, 'Failed to mark read')
        await refreshChanged(cache, changed)
      }
    },
    [cache, instituteId, toastFailure],
  )
}
