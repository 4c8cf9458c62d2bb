const settings = import.meta.env

/** How often an open page checks its web push token. */
export const WEB_PUSH_TOKEN_RECHECK_MS = 6 * 60 * 60 * 1000

export interface HostedAuthConfig {
  url: string
  anonKey: string
}

export const readSetting = (name: keyof ImportMetaEnv & `VITE_${string}`) => settings[name]?.trim() ?? ''

/** Returns the URL without a trailing slash. "same-origin" means that the page and its services share one host. */
function readServiceUrl(name: 'VITE_API_BASE_URL' | 'VITE_HOSTED_AUTH_URL') {
  const url = readSetting(name).replace(/\/+$/, '')
  return url === 'same-origin' ? (globalThis.location?.origin ?? '') : url
}

export const readApiBaseUrl = () => readServiceUrl('VITE_API_BASE_URL')

export function getSupabaseBrowserConfig(): HostedAuthConfig | null {
  const url = readServiceUrl('VITE_HOSTED_AUTH_URL')
  const anonKey = readSetting('VITE_HOSTED_AUTH_KEY')
  return url && anonKey ? { url, anonKey } : null
}

export const readWebPushVapidKey = () => readSetting('VITE_WEB_PUSH_KEY')

function assertApiOnlyProductMode(mode: string, appName: string): void {
  if (mode !== 'api') throw new Error(`${appName} runs on the REST service alone. Set VITE_DATA_MODE to "api".`)
}

/** Throws if the build has no configured service, because the application would otherwise show an empty school. */
export function assertProductionApiConfig(): void {
  assertApiOnlyProductMode(readSetting('VITE_DATA_MODE').toLowerCase(), 'Admin')
  const required = ['VITE_HOSTED_AUTH_URL', 'VITE_HOSTED_AUTH_KEY', 'VITE_API_BASE_URL'] as const
  const missing = required.filter((name) => !readSetting(name))
  if (missing.length > 0) throw new Error(`Production API auth is misconfigured. Set: ${missing.join(', ')}`)
}
