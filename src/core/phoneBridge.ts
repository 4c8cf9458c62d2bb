import type { PluginListenerHandle } from '@capacitor/core'
import { isNativeShell } from './platform.ts'

/**
 * The only access to the phone shell. Plugins load on first use. Return them inside their module: a plugin object
 * answers to every name, even `then`, so awaiting it directly would never end.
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

/** Adds listeners until `ended` is aborted. Plugins confirm a listener late, so one may have to be removed at once. */
export async function listenUntil(ended: AbortSignal, listeners: Promise<PluginListenerHandle>[]) {
  for (const handle of await Promise.all(listeners)) {
    const remove = () => void handle.remove()
    if (ended.aborted) remove()
    else ended.addEventListener('abort', remove)
  }
}
