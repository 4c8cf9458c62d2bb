/*
 * Announces an alert with a chime, a phone notification and a window event that carries it to
 * subscribers. The link is checked once, before the notification and the event receive the alert.
 */
import { playAlarmChime, playChimeForVariant } from './chimes.ts'
import { normalizeSafeAppDeepLink } from './deepLinks.ts'
import { scheduleBackgroundAlertNotification } from './localNotifications.ts'

export type AlertVariant = 'alert' | 'notification'

export interface InAppAlert {
  title: string
  body: string
  /** A path of this application. `dispatchInAppAlert` removes any other link. */
  href?: string
  variant: AlertVariant
  severity: 'emergency' | 'mandatory'
}

const IN_APP_ALERT_EVENT = 'tavrin:in-app-alert'

export function dispatchInAppAlert(raised: InAppAlert) {
  if (typeof window === 'undefined') return
  const alert = { ...raised, href: normalizeSafeAppDeepLink(raised.href) ?? undefined }
  // The alarm needs both values. A mandatory alert gets the chime of its variant.
  if (alert.variant === 'alert' && alert.severity === 'emergency') void playAlarmChime()
  else void playChimeForVariant(alert.variant)
  void scheduleBackgroundAlertNotification(alert)
  // The event is not stored: a listener that subscribes later does not get this alert. Sound and
  // notification are not awaited, so they cannot delay it.
  window.dispatchEvent(new CustomEvent(IN_APP_ALERT_EVENT, { detail: alert }))
}

export function subscribeInAppAlerts(listener: (alert: InAppAlert) => void) {
  if (typeof window === 'undefined') return () => {}
  const pass = (event: Event) => {
    const alert = (event as CustomEvent<InAppAlert | null>).detail
    if (alert?.title) listener(alert)
  }
  window.addEventListener(IN_APP_ALERT_EVENT, pass)
  return () => window.removeEventListener(IN_APP_ALERT_EVENT, pass)
}
