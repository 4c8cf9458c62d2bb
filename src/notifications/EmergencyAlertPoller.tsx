import { useEffect } from 'react'
import { subscribeInAppAlerts } from '../core/alerts/inAppAlerts.ts'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { setEmergencyAlertCount } from './emergencyCount.ts'
import { fetchRecentSchoolAlerts } from './schoolAlerts.ts'

const EMERGENCY_ALERT_POLL_MS = 60_000

export function EmergencyAlertPoller() {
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
        const alerts = await fetchRecentSchoolAlerts(instituteId)
        if (current) setEmergencyAlertCount(alerts.filter(({ severity }) => severity === 'emergency').length)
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
  }, [instituteId])

  return null
}
