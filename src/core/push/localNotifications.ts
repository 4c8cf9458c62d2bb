import type { LocalNotificationsPlugin } from '@capacitor/local-notifications'
import { phone } from '../phoneBridge.ts'
import { isNativeShell } from '../platform.ts'
import { ALERTS_CHANNEL, channelIdFor, NOTIFICATIONS_CHANNEL } from './channels.ts'
import type { InAppAlert } from './inAppAlerts.ts'

/** Resolves when the phone's notification channels exist. Kept, so that the channels are created only once per page. */
let channelsReady: Promise<unknown> | undefined

async function ensureLocalNotificationPermission(plugin: LocalNotificationsPlugin) {
  let { display } = await plugin.checkPermissions()
  if (display !== 'granted') display = (await plugin.requestPermissions()).display
  if (display !== 'granted') return false
  channelsReady ??= Promise.allSettled([
    plugin.createChannel(ALERTS_CHANNEL),
    plugin.createChannel(NOTIFICATIONS_CHANNEL),
  ])
  await channelsReady
  return true
}

/** Shows an alert as a notification of the phone while the application is in the background. */
export async function scheduleBackgroundAlertNotification(alert: InAppAlert) {
  if (typeof document === 'undefined' || !document.hidden || !isNativeShell()) return
  try {
    const { LocalNotifications } = await phone.localNotifications()
    if (!(await ensureLocalNotificationPermission(LocalNotifications))) return
    const { title, body, href, variant } = alert
    await LocalNotifications.schedule({
      notifications: [
        {
          id: Math.floor(Math.random() * 1_000_000),
          title: variant === 'alert' ? `Important: ${title}` : title,
          body,
          schedule: { at: new Date(Date.now() + 400) },
          extra: { href, variant },
          channelId: channelIdFor(variant),
        },
      ],
    })
  } catch {
    // The alert is still shown in the page.
  }
}
