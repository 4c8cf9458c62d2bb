import { AuthClient } from '@supabase/auth-js'
import type { HostedAuthConfig } from '../settings.ts'
import { readText, removeKey, writeText } from '../storage/storage.ts'
import type { StoredKey } from '../storage/stored.ts'
import { compareClock } from '../timing/clock.ts'
import { classifySupabaseRefreshFailure } from './refreshOutcome.ts'
import { mayUseSessionFromUrl } from './storedSession.ts'

const REQUEST_TIMEOUT_MS = 8000

type HostedSessionKey = Extract<StoredKey, `tavrin.admin.supabase${string}`>

/** Storage for the sign-in library. All keys that the library uses begin with the `storageKey` below. */
const sessionStore = {
  getItem: (key: string) => readText(key as HostedSessionKey),
  setItem: (key: string, text: string) => void writeText(key as HostedSessionKey, text),
  removeItem: (key: string) => removeKey(key as HostedSessionKey),
}

/**
 * The client of the sign-in library, changed so that it does not end sessions needlessly. Loaded on demand, because few
 * page starts need it.
 */
export class HostedAuthClient extends AuthClient {
  constructor({ url, anonKey }: HostedAuthConfig, storageKey: HostedSessionKey) {
    super({
      url: `${url}/auth/v1`,
      headers: { apikey: anonKey },
      storageKey,
      storage: sessionStore,
      persistSession: true,
      autoRefreshToken: true,
      detectSessionInUrl: mayUseSessionFromUrl(),
      fetch: hostedFetch,
    })
  }

  /**
   * Call before a refresh: for a minute after a failed one, the library returns the same failure from memory, even when
   * the service is back.
   */
  forgetFailedRefresh() {
    this.lastRefreshFailure = null
  }
}

async function hostedFetch(input: RequestInfo | URL, init?: RequestInit): Promise<Response> {
  const askedAt = Date.now()
  const response = await fetch(input, { ...init, signal: AbortSignal.timeout(REQUEST_TIMEOUT_MS) })
  const url = input instanceof Request ? input.url : String(input)
  if (response.ok) return url.includes('/token?') ? withOwnClock(response, askedAt) : response
  return url.includes('grant_type=refresh_token') ? withClearRefusal(response) : response
}

/**
 * Removes the service's expiry time, so that the library counts the lifetime from now. Office clocks can be hours off,
 * and every new session would seem expired. The expiry time also tells how wrong the clock is.
 */
async function withOwnClock(response: Response, askedAt: number): Promise<Response> {
  const session = (await response.json()) as { access_token?: unknown; expires_at?: number; expires_in?: number }
  // A proxy that wants a login may answer without a token, which would end the session.
  if (!session.access_token) return new Response(null, { status: 503 })
  if (session.expires_at && session.expires_in) compareClock((session.expires_at - session.expires_in) * 1000, askedAt)
  return new Response(JSON.stringify({ ...session, expires_at: undefined }))
}

/**
 * The library drops the session whenever a refresh is refused, even by a rate limit. Only a definite refusal may end
 * it, so all others are passed on as an outage: then the library keeps the session and tries again.
 */
async function withClearRefusal(response: Response): Promise<Response> {
  const failure = (await response
    .clone()
    .json()
    .catch(() => null)) as { code?: unknown; error_code?: unknown; message?: unknown; msg?: unknown } | null
  const verdict = classifySupabaseRefreshFailure({
    status: response.status,
    code: failure?.error_code ?? failure?.code,
    message: failure?.message ?? failure?.msg,
  })
  return verdict === 'invalid' ? response : new Response(null, { status: 503 })
}
