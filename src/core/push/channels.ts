import type { AlertVariant } from './inAppAlerts.ts'

/**
 * The phone's notification channels. The user can silence each one in the phone's settings. Notifications of importance
 * 5 also pop up over other apps.
 */
export const ALERTS_CHANNEL = {
  id: 'tavrin_alerts',
  name: 'Tavrin Alerts',
  description: 'Critical institute alerts',
  importance: 5,
  visibility: 1,
} as const

export const NOTIFICATIONS_CHANNEL = {
  id: 'tavrin_notifications',
  name: 'Tavrin Notifications',
  description: 'General institute notifications',
  importance: 4,
  visibility: 1,
} as const

export const channelIdFor = (variant: AlertVariant) =>
  variant === 'alert' ? ALERTS_CHANNEL.id : NOTIFICATIONS_CHANNEL.id
