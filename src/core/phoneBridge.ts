import type { PluginListenerHandle } from '@capacitor/core'
import { isNativeShell } from './platform.ts'

/**
 * The one way to the phone shell. Plugins load when they are first asked for, and always arrive inside their module:
 * a bare plugin answers to every name, `then` too, so that awaiting one never ends.
 */
export const phone = {
  app: () => import('@capacitor/app'),
  statusBar: () => import('@capacitor/status-bar'),
  push: () => import('@capacitor/push-notifications'),
  localNotifications: () => import('@capacitor/local-notifications'),
  camera: () => import('@capacitor/camera'),
  settings: () => import('capacitor-native-settings'),
  crashReporter: () => import('@capacitor-firebase/crashlytics'),
  /** The web view hands an address that it cannot show to the phone. */
  openUrl(url: string) {
    if (!isNativeShell()) return false
    window.location.assign(url)
    return true
  },
}

/** Plugins confirm a listener late. One that is confirmed after the end is removed at once. */
export async function listenUntil(ended: AbortSignal, listeners: Promise<PluginListenerHandle>[]) {
  for (const handle of await Promise.all(listeners)) {
    const remove = () => void handle.remove()
    if (ended.aborted) remove()
    else ended.addEventListener('abort', remove)
  }
}
