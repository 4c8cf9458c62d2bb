import type { StopPush } from '../core/alerts/pushBootstrap.ts'
import type { PushMessage } from '../core/alerts/pushMessage.ts'
import { readWebPushVapidKey, WEB_PUSH_TOKEN_RECHECK_MS } from '../core/settings.ts'

/** The messaging client looks for this name. */
const WORKER_PATH = '/firebase-messaging-sw.js'

interface WebMessagingOptions {
  register: (token: string) => Promise<void>
  onPermission: (granted: boolean) => void
  onForegroundMessage: (message: PushMessage) => void
}

export async function bootstrapWebMessaging(options: WebMessagingOptions): Promise<StopPush> {
  const vapidKey = readWebPushVapidKey()
  if (!vapidKey) {
    console.info('[tavrin] Web push is skipped: the key setting is empty.')
    return () => {}
  }
  const { getFirebaseMessaging } = await import('../core/cloud.ts')
  const messaging = await getFirebaseMessaging()
  if (!messaging) return () => {}

  const granted = await askForPermission()
  options.onPermission(granted)
  if (!granted) return () => {}

  const { getToken, onMessage } = await import('@firebase/messaging')
  const serviceWorkerRegistration = await navigator.serviceWorker.register(WORKER_PATH).catch(() => undefined)

  let lastToken = ''
  const checkToken = async () => {
    try {
      const token = (await getToken(messaging, { vapidKey, serviceWorkerRegistration })).trim()
      if (!token || token === lastToken) return
      // Remembered first: a registration made offline already waits in the queue.
      lastToken = token
      await options.register(token)
    } catch {
      // Asked again at the next return to the page.
    }
  }
  const checkWhenVisible = () => {
    if (!document.hidden) void checkToken()
  }

  void checkToken()
  const timer = setInterval(() => void checkToken(), WEB_PUSH_TOKEN_RECHECK_MS)
  document.addEventListener('visibilitychange', checkWhenVisible)
  const stopMessages = onMessage(messaging, ({ notification, data }) =>
    options.onForegroundMessage({ title: notification?.title, body: notification?.body, data }),
  )
  return () => {
    stopMessages()
    document.removeEventListener('visibilitychange', checkWhenVisible)
    clearInterval(timer)
  }
}

async function askForPermission() {
  if (!('Notification' in window)) return false
  return Notification.permission === 'granted' || (await Notification.requestPermission()) === 'granted'
}
