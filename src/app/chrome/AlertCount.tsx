import { useEmergencyAlertCount } from '../../notifications/emergencyCount.ts'

/** The number of open emergency alerts. Renders nothing for 0. */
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
