import { useEffect, useState } from 'react'
import { createPortal } from 'react-dom'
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

  // At the end of the page: a box can only be placed after one that stands before it.
  return createPortal(
    <div className="tv-alert-cards" aria-live="polite" aria-relevant="additions">
      {shown.map(({ id, alert }) => (
        <AlertCard
          key={id}
          alert={alert}
          onClose={() => setShown((others) => others.filter((other) => other.id !== id))}
        />
      ))}
    </div>,
    document.body,
  )
}
