export type PushPlatform = 'ios' | 'android' | 'web'

export function detectPushPlatform(): PushPlatform {
  const agent = globalThis.navigator?.userAgent.toLowerCase() ?? ''
  if (/iphone|ipad|ipod/.test(agent)) return 'ios'
  return agent.includes('android') ? 'android' : 'web'
}

interface DeviceTokenRemoval {
  app: string
  apiBaseUrl: string
  accessToken: string
  fetchImpl?: typeof fetch
}

/**
 * Removes the app's push tokens from the service. Does not use the REST client, because the session is already removed
 * from this device.
 */
async function invalidatePushDeviceTokens(options: DeviceTokenRemoval) {
  const { app, apiBaseUrl, accessToken, fetchImpl = fetch } = options
  const url = `${apiBaseUrl}/api/v1/notifications/device-tokens?app=${encodeURIComponent(app)}`
  try {
    await fetchImpl(url, {
      method: 'DELETE',
      headers: { Accept: 'application/json', Authorization: `Bearer ${accessToken}` },
      // The hosted session is ended only after this request, so it must not hang.
      signal: AbortSignal.timeout(8000),
    })
  } catch {
    // Ignore the error, because the service itself removes tokens that no longer work.
  }
}

interface SignOutRemoval {
  app: string
  apiBaseUrl: string
  getAccessToken: () => Promise<string | null>
}

export async function invalidatePushDeviceTokensBeforeSignOut({ app, apiBaseUrl, getAccessToken }: SignOutRemoval) {
  const accessToken = await getAccessToken().catch(() => null)
  if (accessToken) await invalidatePushDeviceTokens({ app, apiBaseUrl, accessToken })
}
