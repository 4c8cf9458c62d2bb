import { getFirebaseMessaging } from '../core/cloud.ts'
import type { StopPush, WebPushOptions } from '../core/push/pushBootstrap.ts'
import type { PushMessage } from '../core/push/pushMessage.ts'
import { readWebPushVapidKey, WEB_PUSH_TOKEN_RECHECK_MS } from '../core/settings.ts'

/** Path of the service worker. The Firebase messaging client expects this file name. */
const WORKER_PATH = '/firebase-messaging-sw.js'

/** Wraps the messaging client. `connect` returns null when the browser or the build does not support web push. */
export const messagingService = {
  async connect() {
    const messaging = await getFirebaseMessaging()
    if (!messaging) return null
    const { getToken, onMessage } = await import('@firebase/messaging')
    return {
      askForToken: (vapidKey: string, worker?: ServiceWorkerRegistration) =>
        getToken(messaging, { vapidKey, serviceWorkerRegistration: worker }),
      onMessage: (listener: (message: PushMessage) => void) =>
        onMessage(messaging, ({ notification, data }) =>
          listener({ title: notification?.title, body: notification?.body, data }),
        ),
    }
  },
}

interface WebMessagingOptions extends WebPushOptions {
  onPermission: (granted: boolean) => void
  onForegroundMessage: (message: PushMessage) => void
}

export async function bootstrapWebMessaging(options: WebMessagingOptions): Promise<StopPush> {
  const vapidKey = readWebPushVapidKey()
  if (!vapidKey) {
    console.info('[tavrin] Web push is skipped: the key setting is empty.')
    return () => {}
  }
  const messaging = await messagingService.connect()
  if (!messaging) return () => {}

  const granted = await askForPermission(options.ended)
  options.onPermission(granted)
  if (!granted) return () => {}

  const worker = await navigator.serviceWorker.register(WORKER_PATH).catch(() => undefined)

  let lastToken = ''
  const checkToken = async () => {
    try {
      const token = (await messaging.askForToken(vapidKey, worker)).trim()
      if (!token || token === lastToken) return
      // Store the token before registering it, because another check may start meanwhile and would register it again.
      lastToken = token
      await options.register(token).catch((error: unknown) => {
        lastToken = ''
        throw error
      })
    } catch {
      // Ignore the error, because the token is checked again when the user returns to the page.
    }
  }
  const checkWhenVisible = () => {
    if (!document.hidden) void checkToken()
  }

  void checkToken()
  const timer = setInterval(() => void checkToken(), WEB_PUSH_TOKEN_RECHECK_MS)
  document.addEventListener('visibilitychange', checkWhenVisible)
  const stopMessages = messaging.onMessage(options.onForegroundMessage)
  return () => {
    stopMessages()
    document.removeEventListener('visibilitychange', checkWhenVisible)
    clearInterval(timer)
  }
}

async function askForPermission(ended: AbortSignal): Promise<boolean> {
  if (!('Notification' in window)) return false
  if (Notification.permission === 'default') return (await askAtNextClick(ended)) === 'granted'
  return Notification.permission === 'granted'
}

/** Asks within a click, because Firefox and Safari refuse at any other time without showing the question. */
function askAtNextClick(ended: AbortSignal): Promise<NotificationPermission> {
  return new Promise((resolve) => {
    const ask = () => resolve(Notification.requestPermission())
    // Captured, because dialogs keep their clicks from the document.
    document.addEventListener('click', ask, { capture: true, once: true, signal: ended })
  })
}
