import { useEmergencyAlertCount } from '../../notifications/emergencyCount.ts'

/** A badge with the number of recent emergency alerts. Without such alerts, there is no badge. */
export function AlertCount() {
  const count = useEmergencyAlertCount()
  if (count === 0) return null
  return (
    <span className="tv-alert-count">
      {count > 99 ? '99+' : count}
      <span className="tv-visually-hidden"> emergency alerts</span>
    </span>
  )
}
