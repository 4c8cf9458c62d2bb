/*
 * Connects the phone's push plugin to the application: it asks for permission, uploads the device
 * token, and passes received and opened messages on. With permission, the listeners are added and
 * the device registers. After a refusal, only a listener for returning to the app remains, and it
 * starts the same steps once the permission is there. One abort signal ends both paths.
 */
import type { PushNotificationsPlugin } from '@capacitor/push-notifications'
import { listenUntil, phone } from '../phoneBridge.ts'
import { platform } from '../platform.ts'
import { ALERTS_CHANNEL, NOTIFICATIONS_CHANNEL } from './channels.ts'
import { normalizeSafeAppDeepLink } from './deepLinks.ts'
import { dispatchInAppAlert } from './inAppAlerts.ts'
import type { PushBootstrapOptions, StopPush } from './pushBootstrap.ts'
import { detectPushPlatform } from './pushDevices.ts'
import { alertFromPush, type PushPayloadData } from './pushMessage.ts'
import { setPushPermissionRecoveryStatus } from './pushPermission.ts'

/**
 * Resolves to the stop function even when a step inside the `try` fails. Such a failure reaches
 * the caller as the 'plugin_missing' diagnostic with the error text.
 */
export async function bootstrapNativePush(options: PushBootstrapOptions): Promise<StopPush> {
  const ended = new AbortController()
  try {
    const { PushNotifications } = await phone.push()
    const granted = await askForPermission(PushNotifications)
    options.onPermission?.(granted)
    setPushPermissionRecoveryStatus(granted ? 'granted' : 'denied')
    if (granted) {
      await receivePushes(PushNotifications, options, ended.signal)
    } else {
      options.onDiagnostic?.('permission_denied')
      await waitForPermission(options, ended.signal)
    }
  } catch (error) {
    // If `register` fails after the listeners were added, this removes them again. Calling the
    // stop function later then has no further effect.
    ended.abort()
    options.onDiagnostic?.('plugin_missing', String(error))
  }
  return () => ended.abort()
}

async function askForPermission(plugin: PushNotificationsPlugin) {
  const { receive } = await plugin.checkPermissions()
  // The user is asked only if the permission is not granted yet.
  return receive === 'granted' || (await plugin.requestPermissions()).receive === 'granted'
}

async function receivePushes(plugin: PushNotificationsPlugin, options: PushBootstrapOptions, signal: AbortSignal) {
  const { app, register, onTokenRegistered, onDiagnostic, onForegroundPush, onNotificationOpened } = options

  const upload = async (value: string) => {
    const token = value.trim()
    if (!token) return
    const platform = detectPushPlatform()
    await register({ app, platform, token })
    onTokenRegistered?.(platform)
  }

  // A channel failure is only reported; registration goes on.
  if (!(await ensurePushNotificationChannels(plugin))) onDiagnostic?.('channels_failed')
  await listenUntil(signal, [
    // The phone sends its token again at every start.
    plugin.addListener('registration', ({ value }) => void upload(value).catch(() => {})),
    plugin.addListener('registrationError', ({ error }) => onDiagnostic?.('registration_error', error || 'unknown')),
    plugin.addListener('pushNotificationReceived', ({ title, body, data }) => {
      const alert = alertFromPush({ title, body, data: (data ?? {}) as PushPayloadData })
      dispatchInAppAlert(alert)
      onForegroundPush?.({ href: alert.href ?? null })
    }),
    plugin.addListener('pushNotificationActionPerformed', ({ notification }) => {
      // A tapped notification without a path of this application calls no handler.
      const href = normalizeSafeAppDeepLink((notification.data as PushPayloadData | undefined)?.href)
      if (href) onNotificationOpened?.(href)
    }),
  ])
  // Must come after the listeners, because the token arrives through the 'registration' event.
  await plugin.register()
}

/**
 * After a refusal, the user is not asked again. If they allow notifications in the phone's settings, pushes start as
 * soon as they return to the app.
 */
async function waitForPermission(options: PushBootstrapOptions, signal: AbortSignal) {
  const { App } = await phone.app()
  // A controller of its own, so that the app listener can go once pushes start while the push
  // listeners live on until `signal` ends. Aborting `signal` ends the waiting too.
  const waiting = new AbortController()
  signal.addEventListener('abort', () => waiting.abort())
  const start = async () => {
    // Two quick returns to the app can start two rechecks. The first to get here aborts `waiting`
    // before its first await, so the second stops and the push listeners are added only once.
    if (waiting.signal.aborted) return
    waiting.abort()
    const { PushNotifications } = await phone.push()
    await receivePushes(PushNotifications, options, signal)
  }
  const recheck = ({ isActive }: { isActive: boolean }) => {
    if (isActive) void recheckAndRegisterPushAfterSettings({ onGrantedRegister: start })
  }
  await listenUntil(waiting.signal, [App.addListener('appStateChange', recheck)])
}

/** Creates the notification channels on Android; other phones have none. Returns false if this fails. */
async function ensurePushNotificationChannels(plugin: PushNotificationsPlugin) {
  if (platform() !== 'android') return true
  try {
    // One failed channel is enough for false, because `Promise.all` rejects with the first
    // failure.
    await Promise.all([plugin.createChannel(ALERTS_CHANNEL), plugin.createChannel(NOTIFICATIONS_CHANNEL)])
    return true
  } catch {
    return false
  }
}

/** Reads the permission without asking the user. If it is granted, registers the device for push messages. */
export async function recheckAndRegisterPushAfterSettings(options: { onGrantedRegister?: () => unknown }) {
  const status = await readAndRegister(options.onGrantedRegister)
  setPushPermissionRecoveryStatus(status)
  return status
}

/**
 * Gives 'unsupported' only when the plugin does not load. An error in any later step, `onGranted`
 * included, gives 'denied'.
 */
async function readAndRegister(onGranted?: () => unknown) {
  const plugin = await phone.push().catch(() => null)
  if (!plugin) return 'unsupported'
  try {
    const { receive } = await plugin.PushNotifications.checkPermissions()
    if (receive !== 'granted') return 'denied'
    await plugin.PushNotifications.register()
    // Awaited before the status is returned, so 'granted' is set only after the caller's own
    // set-up has finished.
    await onGranted?.()
    return 'granted'
  } catch {
    return 'denied'
  }
}

export async function openAppNotificationSettings() {
  try {
    const { AndroidSettings, IOSSettings, NativeSettings } = await phone.settings()
    await NativeSettings.open({ optionAndroid: AndroidSettings.AppNotification, optionIOS: IOSSettings.App })
    return true
  } catch {
    // Without the settings plugin, the phone is asked to open a URL instead. In a browser this
    // returns false and opens nothing.
    return phone.openUrl('app-settings:')
  }
}
