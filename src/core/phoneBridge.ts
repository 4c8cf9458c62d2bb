import type { PluginListenerHandle } from '@capacitor/core'
import { isNativeShell } from './platform.ts'

/**
 * The only access to the phone shell. Plugins load on first use. Each function returns the plugin's module, not the
 * plugin itself: a plugin object answers to every name, even `then`, so awaiting the plugin would never end.
 */
export const phone = {
  app: () => import('@capacitor/app'),
  statusBar: () => import('@capacitor/status-bar'),
  push: () => import('@capacitor/push-notifications'),
  localNotifications: () => import('@capacitor/local-notifications'),
  camera: () => import('@capacitor/camera'),
  settings: () => import('capacitor-native-settings'),
  crashReporter: () => import('@capacitor-firebase/crashlytics'),
  /** Opens a URL that the web view cannot show itself. The web view hands such a URL to the phone. */
  openUrl(url: string) {
    if (!isNativeShell()) return false
    window.location.assign(url)
    return true
  },
}

/**
 * Removes the listeners when `ended` is aborted. Plugins confirm a listener late, so `ended` may already be aborted by
 * then; the listener is then removed at once.
 */
export async function listenUntil(ended: AbortSignal, listeners: Promise<PluginListenerHandle>[]) {
  for (const handle of await Promise.all(listeners)) {
    const remove = () => void handle.remove()
    if (ended.aborted) remove()
    else ended.addEventListener('abort', remove)
  }
}
