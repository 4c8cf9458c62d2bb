/**
 * The result of a session refresh. `invalid` (refused) and `unavailable` (no stored session) end the session.
 * `transient` and `unknown` keep it, because a weak network must not sign the user out.
 */
export interface SessionRefreshOutcome {
  kind: 'refreshed' | 'invalid' | 'unavailable' | 'transient' | 'unknown'
}

const INVALID_REFRESH_ERROR_CODES = [
  'refresh_token_not_found',
  'refresh_token_already_used',
  'session_not_found',
  'session_expired',
  'user_banned',
  'invalid_grant',
  'bad_jwt',
  'user_not_found',
]

const TRANSIENT_PHRASES = [
  'failed to fetch',
  'network',
  'timeout',
  'timed out',
  'offline',
  'econnreset',
  'enotfound',
  'load failed',
]

const INVALID_PHRASES = [
  'invalid refresh token',
  'refresh token not found',
  'refresh token has been revoked',
  'session not found',
  'session expired',
  'user banned',
]

const TRANSIENT_ERROR_NAMES = ['AuthRetryableFetchError', 'AbortError', 'TimeoutError']

// The client library drops the code "session_not_found" and gives the error this name instead.
const SESSION_GONE_ERROR_NAME = 'AuthSessionMissingError'

export function asSessionRefreshOutcome(outcome: SessionRefreshOutcome | boolean): SessionRefreshOutcome {
  if (typeof outcome !== 'boolean') return outcome
  return { kind: outcome ? 'refreshed' : 'invalid' }
}

export function isRecoverableRefreshFailure({ kind }: SessionRefreshOutcome): boolean {
  return kind === 'transient' || kind === 'unknown'
}

type RefreshFailure = 'transient' | 'invalid' | 'unknown'

/** The status is checked before the code, because a failing service may answer with any code. */
export function classifySupabaseRefreshFailure(failure: unknown): RefreshFailure {
  if (typeof failure === 'string') return classifyMessage(failure)
  if (typeof failure !== 'object' || failure === null) return 'unknown'
  const { name, status, code, message } = failure as Record<'name' | 'status' | 'code' | 'message', unknown>
  if (TRANSIENT_ERROR_NAMES.includes(String(name)) || isTransientStatus(status)) return 'transient'
  if (typeof code === 'string' && INVALID_REFRESH_ERROR_CODES.includes(code.toLowerCase())) return 'invalid'
  if (name === SESSION_GONE_ERROR_NAME) return 'invalid'
  return typeof message === 'string' ? classifyMessage(message) : 'unknown'
}

function isTransientStatus(status: unknown): boolean {
  return typeof status === 'number' && (status === 0 || status === 408 || status === 429 || status >= 500)
}

function classifyMessage(message: string): RefreshFailure {
  const text = message.toLowerCase()
  if (TRANSIENT_PHRASES.some((phrase) => text.includes(phrase))) return 'transient'
  return INVALID_PHRASES.some((phrase) => text.includes(phrase)) ? 'invalid' : 'unknown'
}
