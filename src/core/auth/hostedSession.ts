import type { Session } from '@supabase/auth-js'
import { networkError } from '../api/error.ts'
import { isDeviceOnline } from '../online.ts'
import { getSupabaseBrowserConfig } from '../settings.ts'
import { readText, removeKey, writeText } from '../storage/storage.ts'
import { withTabLock } from '../tabLock.ts'
import { withTimeLimit } from '../timing/timeLimit.ts'
import type { HostedAuthClient } from './hostedClient.ts'
import {
  classifySupabaseRefreshFailure,
  isRecoverableRefreshFailure,
  type SessionRefreshOutcome,
} from './refreshOutcome.ts'
import {
  HOSTED_SESSION_KEY,
  hasStoredRefreshToken,
  mayUseSessionFromUrl,
  readStoredSession,
  type StoredSession,
  urlCarriesSession,
} from './storedSession.ts'

/** A token that expires within this time is renewed before it is used. */
const ACCESS_TOKEN_EXPIRY_MARGIN_MS = 60_000
const SESSION_READ_RETRY_DELAYS_MS = [50, 150, 350]
const DEFAULT_TOKEN_LIFETIME_MS = 55_000
/** Time limit for renewing the session. The sign-in library itself gives up only after 25 s. */
const HOSTED_CALL_LIMIT_MS = 10_000
const LAST_REQUEST_LIMIT_MS = 4000
const FAILURE_HOLD_MS = 1000

interface CachedToken {
  token: string
  expiresAtMs: number
  /**
   * The stored session that the token was read from. If another tab renews it or signs in another user, the token is no
   * longer used.
   */
  stored: string | null
}

let client: Promise<HostedAuthClient> | null = null
let cachedToken: CachedToken | null = null
let runningRefresh: Promise<SessionRefreshOutcome> | null = null

/**
 * Loads the sign-in library. Call this early: after a new release, the old file of the library may be gone, and the
 * session could not be renewed.
 */
export const loadHostedClient = () => import('./hostedClient.ts')

/** Returns the page's only client of the sign-in library. The first call loads the library. */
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
    // Replace the browser's error message, which is only the URL of the file that could not be loaded.
    throw networkError('Network request failed')
  })
  adoptSessionOfThisTab()
  return new HostedAuthClient(config, HOSTED_SESSION_KEY)
}

/** Moves the session from `sessionStorage`, where earlier releases kept it. */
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

/** Whether the device's clock was set back since the session began, or started anew without a battery. */
const isFromFuture = (session: StoredSession) =>
  millisecondsLeft(session) > (session.expires_in ?? Number.POSITIVE_INFINITY) * 1000 + ACCESS_TOKEN_EXPIRY_MARGIN_MS

/** A valid access token, renewed if necessary; null when there is none. */
export async function getSupabaseAccessToken(): Promise<string | null> {
  if (cachedToken && isUsable(cachedToken)) return cachedToken.token
  // Creating the client adopts the session in the URL of a mailed link.
  if (mayUseSessionFromUrl() && urlCarriesSession()) await readHostedAuthSession()
  if (!hasStoredRefreshToken()) return cacheToken({})

  let session = await readSettledSession()
  const isOver = !session.access_token || millisecondsLeft(session) <= ACCESS_TOKEN_EXPIRY_MARGIN_MS
  // A renewal also tells the right time.
  if (isOver || isFromFuture(session)) {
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
 * Renews the session once for all callers at the same time. `refusedToken` is the token that the service has refused:
 * if the stored one is newer, another call or tab has already renewed the session.
 */
export async function tryRefreshSupabaseSession(refusedToken?: string): Promise<SessionRefreshOutcome> {
  if (!hasStoredRefreshToken()) return { kind: 'unavailable' }
  if (!isDeviceOnline()) return { kind: 'transient' }
  runningRefresh ??= refresh(refusedToken ?? readStoredSession().access_token).then((outcome) => {
    const forget = () => void (runningRefresh = null)
    // Keep a failed outcome for a moment: a call without a token asks for a refresh next, and would wait just as long
    // for the same failure.
    if (isRecoverableRefreshFailure(outcome)) setTimeout(forget, FAILURE_HOLD_MS)
    else forget()
    return outcome
  })
  return runningRefresh
}

async function refresh(staleToken: string | undefined): Promise<SessionRefreshOutcome> {
  const outcome = await withTimeLimit(
    // The service accepts a refresh token only once. Tabs that used it at the same time would sign each other out.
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
  // `getSession` already renews a session that is about to expire. Refreshing again would use up a second refresh
  // token.
  let { data, error } = await hosted.getSession()
  if (!error && data.session?.access_token === staleToken) ({ data, error } = await hosted.refreshSession())
  if (error) throw error
  if (!data.session) return { kind: 'invalid' }
  return { kind: cacheToken(data.session) ? 'refreshed' : 'unknown' }
}

/**
 * Removes the session from this device at once, so that a user who closes the page while the service is slow is not
 * signed in again at the next start. Returns the session, because the last requests to the service need its token.
 */
export function takeHostedSession(): StoredSession {
  const session = readStoredSession()
  removeKey(HOSTED_SESSION_KEY)
  cachedToken = null
  return session
}

/** The access token of a removed session, renewed if it has expired. */
export async function lastAccessToken(session: StoredSession): Promise<string | null> {
  const { access_token: token = null, refresh_token } = session
  if (!refresh_token || millisecondsLeft(session) > 0) return token
  const answer = await postDirectly('token?grant_type=refresh_token', { body: JSON.stringify({ refresh_token }) })
  const renewed = (await answer?.json().catch(() => null)) as StoredSession | null | undefined
  return renewed?.access_token ?? token
}

export async function revokeHostedSession(accessToken: string): Promise<void> {
  // If the service cannot be reached, the session stays open there, but this device can no longer renew it.
  await postDirectly('logout?scope=local', { headers: { Authorization: `Bearer ${accessToken}` } })
}

export async function signOutHostedSession(): Promise<void> {
  const { access_token: accessToken } = takeHostedSession()
  if (accessToken) await revokeHostedSession(accessToken)
}

/**
 * Sends a request to the sign-in service without the sign-in library, which could end the next user's session when a
 * late answer arrives. Returns null when the service cannot be reached.
 */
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
