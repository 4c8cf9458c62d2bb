import { useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { subscribeInAppAlerts } from '../core/push/inAppAlerts.ts'
import { fetchAdminQuery } from '../core/query/useAdminQuery.ts'
import { recentSchoolAlertsQuery } from '../data/notifications/schoolAlerts.ts'
import { setEmergencyAlertCount } from './emergencyCount.ts'

const EMERGENCY_ALERT_POLL_MS = 60_000

export function EmergencyAlertPoller() {
  const cache = useQueryClient()
  const { status, activeInstituteId } = useInstituteContext()
  const instituteId = status === 'ready' ? activeInstituteId : null

  useEffect(() => {
    if (!instituteId) {
      setEmergencyAlertCount(0)
      return
    }
    let current = true
    const poll = async () => {
      try {
        // Fetched through the query cache, so that the list of sent alerts also shows what colleagues have sent.
        const { items } = await fetchAdminQuery(cache, recentSchoolAlertsQuery(instituteId), 0)
        if (current) setEmergencyAlertCount(items.filter(({ severity }) => severity === 'emergency').length)
      } catch {
        // The last known count stays until the next poll.
      }
    }
    void poll()
    const timer = setInterval(() => void poll(), EMERGENCY_ALERT_POLL_MS)
    const unsubscribe = subscribeInAppAlerts(() => void poll())
    return () => {
      current = false
      clearInterval(timer)
      unsubscribe()
    }
  }, [cache, instituteId])

  return null
}
