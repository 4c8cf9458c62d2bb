/** The service's code, or one of the client's own: UNKNOWN, NETWORK_ERROR, QUEUED_OFFLINE, UNAUTHENTICATED. */
type ApiErrorCode = string

interface ApiFailure {
  /** The HTTP status of the answer, or 0 when no answer arrived. */
  status: number
  code: ApiErrorCode
  message: string
  requestId?: string
  /** For a refused form: a map from field to its message or messages. */
  details?: unknown
}

export class ApiClientError extends Error {
  override readonly name = 'ApiClientError'
  readonly status: number
  readonly code: ApiErrorCode
  readonly requestId?: string
  readonly details?: unknown

  constructor({ status, code, message, requestId, details }: ApiFailure) {
    super(message)
    this.status = status
    this.code = code
    this.requestId = requestId
    this.details = details
  }
}

/** The session has ended: there is no valid token until the user signs in again. */
export class SessionOverError extends ApiClientError {}

export const networkError = (message: string, details?: unknown) =>
  new ApiClientError({ status: 0, code: 'NETWORK_ERROR', message, details })

/** Shown when a script of the page cannot be loaded. The browser's own message is only a URL. */
export const NOT_FETCHED = 'This could not be loaded. Check your connection and try again.'

/**
 * True for errors without an HTTP status: the connection was lost, the time ran out, or the request was never sent. Also
 * for the error that reports a queued write.
 */
export const hasNoResponse = (error: unknown) => error instanceof ApiClientError && error.status === 0

export const unansweredError = (message: string, isBrokenOff = false) =>
  networkError(message, { unanswered: true, isBrokenOff })

/** The connection broke off. Unlike after a time-out, trying again at once may work. */
const isBrokenOff = (error: ApiClientError) =>
  (error.details as { isBrokenOff?: boolean } | null | undefined)?.isBrokenOff === true

/** Whether a second try at once may work. Only for requests that are safe to repeat. */
export const isWorthRepeating = (error: unknown) =>
  error instanceof ApiClientError && ([500, 502, 504].includes(error.status) || isBrokenOff(error))

/**
 * The request was sent, but it is unknown whether it was carried out: no answer came, or only a gateway's (502, 504).
 */
export function isAnswerLost(error: unknown): boolean {
  if (!(error instanceof ApiClientError)) return false
  const details = error.details as { unanswered?: boolean } | null | undefined
  return details?.unanswered === true || error.status === 502 || error.status === 504
}

/** Like `isAnswerLost`, but also after a 500 or 503: the service may have saved the change before it failed. */
export const mayBeSaved = (error: unknown) =>
  isAnswerLost(error) || (error instanceof ApiClientError && error.status >= 500)

/** True if the error only says that the write was added to the offline queue. The write then counts as saved. */
export const isQueuedOffline = (error: unknown) => error instanceof ApiClientError && error.code === 'QUEUED_OFFLINE'

const isFilledText = (value: unknown): value is string => typeof value === 'string' && value.trim() !== ''

function fieldMessages(details: unknown): string[] {
  if (typeof details !== 'object' || details === null || Array.isArray(details)) return []
  return Object.entries(details).flatMap(([field, value]) =>
    [value as unknown]
      .flat()
      .filter(isFilledText)
      .map((text) => `${field}: ${text}`),
  )
}

/** What to tell the user about a failed call. */
export function formatApiErrorMessage(error: unknown, fallback: string): string {
  if (!(error instanceof Error)) return fallback
  const message = error.message.trim()
  const fields = error instanceof ApiClientError ? fieldMessages(error.details).join('; ') : ''
  if (fields) return message && message !== 'Request validation failed' ? `${message} (${fields})` : fields
  if (message.toLowerCase() === 'resource conflict') return 'That item already exists — try a different name'
  return message || fallback
}

export function isConflictError(error: unknown): boolean {
  if (error instanceof ApiClientError && (error.code === 'CONFLICT' || error.status === 409)) return true
  return error instanceof Error && /resource conflict|already exists/i.test(error.message)
}
