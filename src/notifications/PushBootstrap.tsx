import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useEffect, useSyncExternalStore } from 'react'
import { getAdminApiClient } from '../core/api/admin.ts'
import { dispatchInAppAlert } from '../core/push/inAppAlerts.ts'
import {
  bootstrapPushDeviceToken,
  isPushBootstrapEnabled,
  type PushBootstrapOptions,
  subscribePushBootstrapEnabled,
} from '../core/push/pushBootstrap.ts'
import { alertFromPush } from '../core/push/pushMessage.ts'
import { adminQueryRoots } from '../core/query/keys.ts'
import { logTavrinAnalyticsEventForContext } from '../core/telemetry/analytics.ts'
import { useOpenAppLink } from '../shell/links/useOpenAppLink.ts'

/** Registers the device for push messages once the frame of the signed-in pages has loaded. */
export function PushBootstrap({ enabled }: { enabled: boolean }) {
  const wanted = useSyncExternalStore(subscribePushBootstrapEnabled, isPushBootstrapEnabled)
  const cache = useQueryClient()
  const openLink = useOpenAppLink()

  useEffect(() => {
    if (!enabled || !wanted) return
    return bootstrapPushDeviceToken(pushOptions(cache, openLink))
  }, [enabled, wanted, cache, openLink])

  return null
}

const log = (name: string, params?: Record<string, string>) => void logTavrinAnalyticsEventForContext({ name, params })

function pushOptions(cache: QueryClient, onNotificationOpened: (link: string) => void): PushBootstrapOptions {
  // Invalidates the inboxes of all institutes, because a push may belong to one that is not active.
  const refreshInboxes = () =>
    void cache.invalidateQueries({
      predicate: ({ queryKey: [scope, , root] }) => scope === 'admin' && root === adminQueryRoots.notifications,
    })
  const onPermission = (granted: boolean) => log(granted ? 'push_permission_granted' : 'push_permission_denied')
  return {
    app: 'admin',
    // Not queued offline, because the next start registers the device again.
    register: (device) =>
      getAdminApiClient().post('/api/v1/notifications/device-tokens', device, { skipOfflineQueue: true }),
    onPermission,
    onTokenRegistered: (platform) => log('push_token_registered', { platform }),
    onDiagnostic: (code) => log('push_bootstrap_diagnostic', { code }),
    onForegroundPush: refreshInboxes,
    onNotificationOpened,
    bootstrapWeb: async (options) => {
      const { bootstrapWebMessaging } = await import('./webPush.ts')
      return bootstrapWebMessaging({
        ...options,
        onPermission,
        onForegroundMessage: (message) => {
          dispatchInAppAlert(alertFromPush(message))
          refreshInboxes()
        },
      })
    },
  }
}
