import { useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { subscribeInAppAlerts } from '../core/push/inAppAlerts.ts'
import { refreshChanged } from '../core/query/invalidate.ts'

/**
 * Refreshes the inbox when an alert arrives, because the inbox lists it too. Between alerts, the inbox query polls by
 * itself.
 */
export function NotificationsPoller() {
  const { status, activeInstituteId } = useInstituteContext()
  const instituteId = status === 'ready' ? activeInstituteId : null
  const cache = useQueryClient()

  useEffect(() => {
    if (!instituteId) return
    return subscribeInAppAlerts(() => void refreshChanged(cache, { instituteId, changes: ['notifications'] }))
  }, [cache, instituteId])

  return null
}
