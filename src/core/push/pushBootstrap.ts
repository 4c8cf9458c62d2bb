import { isNativeShell } from '../platform.ts'
import { createStore } from '../store.ts'
import type { PushPlatform } from './pushDevices.ts'

interface DeviceToken {
  app: string
  platform: PushPlatform
  token: string
}

export type StopPush = () => void

export interface WebPushOptions {
  register: (token: string) => Promise<void>
  /** Aborted when push is stopped, which may be before it has started. */
  ended: AbortSignal
}

export interface PushBootstrapOptions {
  app: string
  /** Uploads the device's push token to the service. */
  register: (device: DeviceToken) => Promise<unknown>
  bootstrapWeb?: (options: WebPushOptions) => Promise<StopPush>
  onTokenRegistered?: (platform: PushPlatform) => void
  onPermission?: (granted: boolean) => void
  onDiagnostic?: (code: PushDiagnostic, detail?: string) => void
  onForegroundPush?: (push: { href: string | null }) => void
  onNotificationOpened?: (href: string) => void
}

type PushDiagnostic = 'plugin_missing' | 'permission_denied' | 'channels_failed' | 'registration_error'

/** False until the first sign-in, so that visitors are not asked for permission to notify. */
const pushEnabled = createStore(false)

export const enablePushBootstrap = () => pushEnabled.set(true)
export const isPushBootstrapEnabled = pushEnabled.get
export const subscribePushBootstrapEnabled = pushEnabled.subscribe

/** Starts receiving push messages. Returns a function that stops it. */
export function bootstrapPushDeviceToken(options: PushBootstrapOptions): StopPush {
  const ended = new AbortController()
  const register = async (device: DeviceToken) => {
    // Do not register a token after the sign-out: the next user of this device would get the last user's notifications.
    ended.signal.throwIfAborted()
    await options.register(device)
  }
  const started = start({ ...options, register }, ended.signal)
  return () => {
    ended.abort()
    void started.then((stop) => stop())
  }
}

async function start(options: PushBootstrapOptions, ended: AbortSignal): Promise<StopPush> {
  const { app, register, bootstrapWeb, onTokenRegistered } = options
  try {
    if (isNativeShell()) {
      const { bootstrapNativePush } = await import('./nativePush.ts')
      return await bootstrapNativePush(options)
    }
    if (bootstrapWeb) {
      return await bootstrapWeb({
        ended,
        register: async (token) => {
          await register({ app, platform: 'web', token })
          onTokenRegistered?.('web')
        },
      })
    }
  } catch {
    // Push is optional, because the inbox holds every notification.
  }
  return () => {}
}
