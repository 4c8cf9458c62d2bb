import type { Session } from '@supabase/auth-js'
import { networkError } from '../api/error.ts'
import { isDeviceOnline } from '../online.ts'
import { getSupabaseBrowserConfig } from '../settings.ts'
import { readText, removeKey, writeText } from '../storage.ts'
import { withTabLock } from '../tabLock.ts'
import { withTimeLimit } from '../timeLimit.ts'
import type { HostedAuthClient } from './hostedClient.ts'
import {
  classifySupabaseRefreshFailure,
  isRecoverableRefreshFailure,
  type SessionRefreshOutcome,
} from './refreshOutcome.ts'
import {
  HOSTED_SESSION_KEY,
  hasStoredRefreshToken,
  mayAdoptLink,
  readStoredSession,
  type StoredSession,
  urlCarriesSession,
} from './storedSession.ts'

/** A token this near its end is renewed before it is used. */
const ACCESS_TOKEN_EXPIRY_MARGIN_MS = 60_000
const SESSION_READ_RETRY_DELAYS_MS = [50, 150, 350]
const DEFAULT_TOKEN_LIFETIME_MS = 55_000
/** The library itself gives up after 25 s only. */
const HOSTED_CALL_LIMIT_MS = 10_000
const LAST_REQUEST_LIMIT_MS = 4000
const FAILURE_HOLD_MS = 1000

interface CachedToken {
  token: string
  expiresAtMs: number
  /** The text that it was read from. Another tab may put a renewed session in its place, or somebody else's. */
  stored: string | null
}

let client: Promise<HostedAuthClient> | null = null
let cachedToken: CachedToken | null = null
let runningRefresh: Promise<SessionRefreshOutcome> | null = null

/** Fetches the library ahead: after a new release its file may be gone, and then nobody could renew a session. */
export const loadHostedClient = () => import('./hostedClient.ts')

/** The one client of the page. Its library is fetched on the first call. */
export function getSupabaseBrowserClient(): Promise<HostedAuthClient> {
  client ??= createClient().catch((error: unknown) => {
    client = null
    throw error
  })
  return client
}

async function createClient(): Promise<HostedAuthClient> {
  const config = getSupabaseBrowserConfig()
  if (!config) throw new Error('Set VITE_HOSTED_AUTH_URL and VITE_HOSTED_AUTH_KEY for API auth mode.')
  const { HostedAuthClient } = await loadHostedClient().catch(() => {
    // The browser's own words are an address and no help.
    throw networkError('Network request failed')
  })
  adoptSessionOfThisTab()
  return new HostedAuthClient(config, HOSTED_SESSION_KEY)
}

/** Earlier releases kept the session in the tab alone. */
function adoptSessionOfThisTab(): void {
  const text = readText(HOSTED_SESSION_KEY, 'session')
  if (text !== null && readText(HOSTED_SESSION_KEY) === null) writeText(HOSTED_SESSION_KEY, text)
  removeKey(HOSTED_SESSION_KEY, 'session')
}

async function readHostedAuthSession(): Promise<Session | null> {
  const { data, error } = await (await getSupabaseBrowserClient()).getSession()
  return error ? null : data.session
}

export function resetAccessTokenCache(): void {
  cachedToken = null
}

function cacheToken({ access_token: token, expires_at: expiresAt }: StoredSession): string | null {
  const expiresAtMs = expiresAt ? expiresAt * 1000 : Date.now() + DEFAULT_TOKEN_LIFETIME_MS
  cachedToken = token ? { token, expiresAtMs, stored: readText(HOSTED_SESSION_KEY) } : null
  return token ?? null
}

const millisecondsLeft = ({ expires_at: expiresAt }: StoredSession) =>
  expiresAt ? expiresAt * 1000 - Date.now() : Number.POSITIVE_INFINITY

/** A usable access token, renewed when need be; null when there is none to be had. */
export async function getSupabaseAccessToken(): Promise<string | null> {
  if (cachedToken && isUsable(cachedToken)) return cachedToken.token
  // Creating the client takes over the session that a link from a mail carries.
  if (mayAdoptLink() && urlCarriesSession()) await readHostedAuthSession()
  if (!hasStoredRefreshToken()) return cacheToken({})

  let session = await readSettledSession()
  if (!session.access_token || millisecondsLeft(session) <= ACCESS_TOKEN_EXPIRY_MARGIN_MS) {
    const { kind } = await tryRefreshSupabaseSession()
    if (kind === 'refreshed') session = readStoredSession()
    else if (millisecondsLeft(session) <= 0) return cacheToken({})
  }
  return cacheToken(session)
}

const isUsable = ({ expiresAtMs, stored }: CachedToken) =>
  expiresAtMs - Date.now() > ACCESS_TOKEN_EXPIRY_MARGIN_MS && stored === readText(HOSTED_SESSION_KEY)

/** Right after a sign-in the stored session may lack its access token for a moment. */
async function readSettledSession(): Promise<StoredSession> {
  let session = readStoredSession()
  for (const delay of SESSION_READ_RETRY_DELAYS_MS) {
    if (session.access_token) break
    await new Promise((resolve) => setTimeout(resolve, delay))
    session = readStoredSession()
  }
  return session
}

/**
 * Renews the session, once for all who ask at the same time. Who was refused with a token names it: when the stored
 * one is newer, another call or tab has renewed the session already.
 */
export async function tryRefreshSupabaseSession(refusedToken?: string): Promise<SessionRefreshOutcome> {
  if (!hasStoredRefreshToken()) return { kind: 'unavailable' }
  if (!isDeviceOnline()) return { kind: 'transient' }
  runningRefresh ??= refresh(refusedToken ?? readStoredSession().access_token).then((outcome) => {
    const forget = () => void (runningRefresh = null)
    // Who got no token asks for a refresh next, and would wait as long again for the same failure.
    if (isRecoverableRefreshFailure(outcome)) setTimeout(forget, FAILURE_HOLD_MS)
    else forget()
    return outcome
  })
  return runningRefresh
}

async function refresh(staleToken: string | undefined): Promise<SessionRefreshOutcome> {
  const outcome = await withTimeLimit(
    // The service takes a refresh token once. Tabs that used it side by side would sign each other out.
    withTabLock('tavrin-session-refresh', () => renewSession(staleToken)),
    HOSTED_CALL_LIMIT_MS,
  ).catch((error: unknown): SessionRefreshOutcome => ({ kind: classifySupabaseRefreshFailure(error) }))
  return adoptNewerSession(staleToken) ? { kind: 'refreshed' } : outcome
}

function adoptNewerSession(staleToken: string | undefined): boolean {
  const session = readStoredSession()
  const isNewer = session.access_token !== staleToken && millisecondsLeft(session) > ACCESS_TOKEN_EXPIRY_MARGIN_MS
  return isNewer && cacheToken(session) !== null
}

async function renewSession(staleToken: string | undefined): Promise<SessionRefreshOutcome> {
  if (adoptNewerSession(staleToken)) return { kind: 'refreshed' }
  const hosted = await getSupabaseBrowserClient()
  hosted.forgetFailedRefresh()
  // Reading renews a session near its end by itself: asking for more would spend a second refresh token.
  let { data, error } = await hosted.getSession()
  if (!error && data.session?.access_token === staleToken) ({ data, error } = await hosted.refreshSession())
  if (error) throw error
  if (!data.session) return { kind: 'invalid' }
  return { kind: cacheToken(data.session) ? 'refreshed' : 'unknown' }
}

/**
 * Takes the session off this device at once: whoever closes the page while the service is slow must not be signed in
 * again by the next start. It is answered for the last requests.
 */
export function takeHostedSession(): StoredSession {
  const session = readStoredSession()
  removeKey(HOSTED_SESSION_KEY)
  cachedToken = null
  return session
}

/** The access token of a session that was taken, renewed if it has run out. */
export async function lastAccessToken(session: StoredSession): Promise<string | null> {
  const { access_token: token = null, refresh_token } = session
  if (!refresh_token || millisecondsLeft(session) > 0) return token
  const answer = await postDirectly('token?grant_type=refresh_token', { body: JSON.stringify({ refresh_token }) })
  const renewed = (await answer?.json().catch(() => null)) as StoredSession | null | undefined
  return renewed?.access_token ?? token
}

export async function revokeHostedSession(accessToken: string): Promise<void> {
  // Out of reach, it stays open there. Nothing on this device can renew it any more.
  await postDirectly('logout?scope=local', { headers: { Authorization: `Bearer ${accessToken}` } })
}

export async function signOutHostedSession(): Promise<void> {
  const { access_token: accessToken } = takeHostedSession()
  if (accessToken) await revokeHostedSession(accessToken)
}

/** Without the library, whose late answer would end the next user's session. Null when the service is out of reach. */
async function postDirectly(
  path: string,
  { headers, body }: { headers?: Record<string, string>; body?: string },
): Promise<Response | null> {
  const config = getSupabaseBrowserConfig()
  if (!config) return null
  return fetch(`${config.url}/auth/v1/${path}`, {
    method: 'POST',
    headers: { apikey: config.anonKey, 'Content-Type': 'application/json', ...headers },
    body,
    signal: AbortSignal.timeout(LAST_REQUEST_LIMIT_MS),
  }).catch(() => null)
}
