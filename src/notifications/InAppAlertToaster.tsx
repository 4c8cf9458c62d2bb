import { useEffect, useState } from 'react'
import { bootstrapAlertChimesPreference } from '../core/alerts/chimes.ts'
import { type InAppAlert, subscribeInAppAlerts } from '../core/alerts/inAppAlerts.ts'
import { AlertCard } from './AlertCard.tsx'

interface ShownAlert {
  id: number
  alert: InAppAlert
}

let lastId = 0

/** Shows what arrives while the person works, until it has been read. */
export function InAppAlertToaster() {
  const [shown, setShown] = useState<ShownAlert[]>([])

  useEffect(() => {
    bootstrapAlertChimesPreference()
    return subscribeInAppAlerts((alert) => setShown((others) => [{ id: ++lastId, alert }, ...others]))
  }, [])

  return (
    <div className="tv-alert-cards" aria-live="polite" aria-relevant="additions">
      {shown.map(({ id, alert }) => (
        <AlertCard
          key={id}
          alert={alert}
          onClose={() => setShown((others) => others.filter((other) => other.id !== id))}
        />
      ))}
    </div>
  )
}
