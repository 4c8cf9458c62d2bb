import { BellRing, Megaphone, X } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import type { InAppAlert } from '../core/push/inAppAlerts.ts'
import { Button } from '../shell/kit/Button.tsx'
import { useOpenAppLink } from '../shell/links/useOpenAppLink.ts'
import { useReadOnce } from '../shell/toast/useReadOnce.ts'

const VARIANTS = {
  alert: { className: 'tv-alert-card tv-alert-card--alert', Icon: Megaphone, title: 'Important alert', ms: 12_000 },
  notification: { className: 'tv-alert-card', Icon: BellRing, title: 'Notification', ms: 6000 },
}

export function AlertCard({ alert, onClose }: { alert: InAppAlert; onClose: () => void }) {
  const { className, Icon, title, ms } = VARIANTS[alert.variant]
  const reading = useReadOnce(alert, alert.variant === 'alert' ? 'alert' : 'status')
  const openLink = useOpenAppLink()
  const close = useEffectEvent(onClose)
  const [held, setHeld] = useState(false)
  const { href } = alert
  const body = alert.body.trim()

  // Do not close the alert while the pointer or focus is on it: the user may be about to press a button.
  useEffect(() => {
    if (held) return
    const timer = setTimeout(close, ms)
    return () => clearTimeout(timer)
  }, [held, ms])

  return (
    <section
      {...reading}
      className={className}
      onPointerEnter={() => setHeld(true)}
      onPointerLeave={() => setHeld(false)}
      onFocus={() => setHeld(true)}
      onBlur={() => setHeld(false)}
    >
      <Icon className="tv-alert-card__icon" aria-hidden="true" />
      <div className="tv-alert-card__text">
        <p className="tv-alert-card__title">{alert.title.trim() || title}</p>
        {body && <p className="tv-alert-card__body">{body}</p>}
      </div>
      {href && (
        <Button
          type="button"
          size="sm"
          onClick={() => {
            openLink(href)
            onClose()
          }}
        >
          Open
        </Button>
      )}
      <button type="button" className="tv-alert-card__close" aria-label="Dismiss alert" onClick={onClose}>
        <X aria-hidden="true" />
      </button>
    </section>
  )
}
