import { use, useEffect, useState } from 'react'
import { createPortal } from 'react-dom'
import { bootstrapAlertChimesPreference } from '../core/push/chimes.ts'
import { type InAppAlert, subscribeInAppAlerts } from '../core/push/inAppAlerts.ts'
import { AlertSlot } from '../shell/toast/alertSlot.ts'
import { AlertCard } from './AlertCard.tsx'

interface ShownAlert {
  id: number
  alert: InAppAlert
}

let lastId = 0

/** More alerts would cover a phone's screen. Emergencies come first, and the inbox lists every alert. */
const MAX_SHOWN = 3

const urgency = ({ alert }: ShownAlert) => Number(alert.severity === 'emergency')

/** Shows incoming alerts on top of any page until they are closed or time out. */
export function InAppAlertToaster() {
  const slot = use(AlertSlot)
  const [shown, setShown] = useState<ShownAlert[]>([])

  useEffect(() => {
    bootstrapAlertChimesPreference()
    return subscribeInAppAlerts((alert) => {
      const arrived = { id: ++lastId, alert }
      setShown((others) => [arrived, ...others].toSorted((a, b) => urgency(b) - urgency(a)).slice(0, MAX_SHOWN))
    })
  }, [])

  if (!slot) return null
  return createPortal(
    shown.map(({ id, alert }) => (
      <AlertCard
        key={id}
        alert={alert}
        onClose={() => setShown((others) => others.filter((other) => other.id !== id))}
      />
    )),
    slot,
  )
}
