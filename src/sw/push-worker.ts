/// <reference lib="webworker" />
import { initializeApp } from '@firebase/app'
import { getMessaging, onBackgroundMessage } from '@firebase/messaging/sw'
import { normalizeSafeAppDeepLink } from '../core/push/deepLinks.ts'
import type { PushPayloadData } from '../core/push/pushMessage.ts'

declare const self: ServiceWorkerGlobalScope

/** Notifications shown by the messaging client itself carry the push data here. */
interface ShownByClient {
  FCM_MSG?: { data?: PushPayloadData }
}

// Registered before the messaging client starts, because that client stops click events on its own notifications.
self.addEventListener('notificationclick', (event) => {
  event.notification.close()
  const data = event.notification.data as (PushPayloadData & ShownByClient) | null
  const href = normalizeSafeAppDeepLink(data?.href ?? data?.FCM_MSG?.data?.href)
  if (href) event.waitUntil(self.clients.openWindow(href))
})

const config = {
  apiKey: import.meta.env.VITE_CLOUD_API_KEY,
  appId: import.meta.env.VITE_CLOUD_APP_ID,
  projectId: import.meta.env.VITE_CLOUD_PROJECT_ID,
  messagingSenderId: import.meta.env.VITE_CLOUD_SENDER_ID,
}

if (Object.values(config).every(Boolean)) {
  const messaging = getMessaging(initializeApp(config))
  // oxlint-disable-next-line typescript/no-misused-promises -- the client awaits the returned promise
  onBackgroundMessage(messaging, async ({ notification, data }) => {
    // The messaging client has already shown pushes that include a notification.
    if (notification) return
    await self.registration.showNotification(data?.title || 'Tavrin', {
      body: data?.body ?? '',
      data,
      icon: '/favicon.ico',
    })
  })
}
