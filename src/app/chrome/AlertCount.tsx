import { useEmergencyAlertCount } from '../../notifications/emergencyCount.ts'

/** How many emergency alerts wait. Nothing at 0, so that the menu stays calm. */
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
