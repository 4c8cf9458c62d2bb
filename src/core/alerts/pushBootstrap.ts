import { isNativeShell } from '../phoneBridge.ts'
import { createStore } from '../store.ts'
import type { PushPlatform } from './pushDevices.ts'

interface DeviceToken {
  app: string
  platform: PushPlatform
  token: string
}

export type StopPush = () => void

export interface PushBootstrapOptions {
  app: string
  /** Uploads the token. */
  register: (device: DeviceToken) => Promise<unknown>
  bootstrapWeb?: (options: { register: (token: string) => Promise<void> }) => Promise<StopPush>
  onTokenRegistered?: (platform: PushPlatform) => void
  onPermission?: (granted: boolean) => void
  onDiagnostic?: (code: PushDiagnostic, detail?: string) => void
  onForegroundPush?: (push: { href: string | null }) => void
  onNotificationOpened?: (href: string) => void
}

type PushDiagnostic = 'plugin_missing' | 'permission_denied' | 'channels_failed' | 'registration_error'

/** Nobody is asked for leave to notify before somebody has signed in. */
const latch = createStore(false)

export const enablePushBootstrap = () => latch.set(true)
export const isPushBootstrapEnabled = latch.get
export const subscribePushBootstrapEnabled = latch.subscribe

export async function bootstrapPushDeviceToken(options: PushBootstrapOptions): Promise<StopPush> {
  if (typeof window === 'undefined') return () => {}
  const { app, register, bootstrapWeb, onTokenRegistered } = options
  try {
    if (isNativeShell()) {
      const { bootstrapNativePush } = await import('./nativePush.ts')
      return await bootstrapNativePush(options)
    }
    if (bootstrapWeb) {
      return await bootstrapWeb({
        register: async (token) => {
          await register({ app, platform: 'web', token })
          onTokenRegistered?.('web')
        },
      })
    }
  } catch {
    // Push is a convenience: the inbox holds every notification anyway.
  }
  return () => {}
}
