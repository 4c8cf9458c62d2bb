import { isSecretField } from '../secretWords.ts'
import { awaited } from '../timing/awaited.ts'
import { openDeadline } from './deadline.ts'
import { ApiClientError, isAnswerLost, unansweredError } from './error.ts'
import { waitWhileLeaving } from './leaving.ts'

const REQUEST_TIMEOUT_MS = 15_000
const OFFLINE_REQUEST_TIMEOUT_MS = 8_000

/** The time-out of calls that do not set their own. */
export const usualTimeoutMs = (isOnline: boolean, usual = REQUEST_TIMEOUT_MS) =>
  isOnline ? usual : Math.min(usual, OFFLINE_REQUEST_TIMEOUT_MS)

interface Exchange<Result> {
  method: string
  headers: Record<string, string>
  body?: BodyInit
  /** How long to wait without receiving any data. */
  timeoutMs: number
  signal?: AbortSignal
  fallbackMessage: string
  read: (response: Response) => Promise<Result>
  fetchImpl?: typeof fetch
  /**
   * Called when it is unknown whether the request was carried out. It may queue the write and throw an error that says
   * so.
   */
  onNoAnswer?: (failure: ApiClientError) => Promise<void>
}

/** Sends one request and reads its answer. Sessions and the offline queue are handled in `client.ts`. */
export const exchange = async <Result>(url: string, call: Exchange<Result>): Promise<Result> =>
  awaited(answerOf(url, call))

async function answerOf<Result>(url: string, call: Exchange<Result>): Promise<Result> {
  const { method, headers, body, fetchImpl = fetch, onNoAnswer } = call
  const deadline = openDeadline(call.timeoutMs, call.signal)
  let response: Response | null = null
  try {
    response = await fetchImpl(url, { method, headers, body, signal: deadline.signal })
    response = watchBody(response, () => deadline.extend())
    if (response.ok) return await call.read(response)
    throw await readFailure(response, call.fallbackMessage)
  } catch (error) {
    if (error instanceof ApiClientError) {
      if (isAnswerLost(error)) await onNoAnswer?.(error)
      throw error
    }
    await waitWhileLeaving()
    const cause = deadline.cause() ?? 'failed'
    const failure = unansweredError(NO_ANSWER_MESSAGES[cause], cause === 'failed')
    // Once an answer has begun, the service has done the write: sending it later would do it twice.
    if (!response && cause !== 'cancelled') await onNoAnswer?.(failure)
    throw failure
  } finally {
    deadline.close()
  }
}

/** Returns the same response, which calls `onData` at once and for each part of the body that arrives. */
function watchBody(response: Response, onData: () => void): Response {
  onData()
  // Browsers give 204 responses a body too, but refuse to create one.
  if (!response.body || response.status === 204) return response
  const watcher = new TransformStream<Uint8Array<ArrayBuffer>, Uint8Array<ArrayBuffer>>({
    transform(part, controller) {
      onData()
      controller.enqueue(part)
    },
  })
  return new Response(response.body.pipeThrough(watcher), response)
}

const NO_ANSWER_MESSAGES = {
  cancelled: 'Request cancelled',
  'timed-out': 'Request timed out — check your connection and try again',
  failed: 'Network request failed',
}
const STRANGER_MESSAGE = 'No answer from the server. You may need to sign in to this network first.'

export function resolveUrl(baseUrl: string, path: string): string {
  const base = baseUrl.replace(/\/+$/, '')
  if (!base) throw new ApiClientError({ status: 0, code: 'UNKNOWN', message: 'VITE_API_BASE_URL is not configured' })
  if (path.startsWith('http')) return path
  return path.startsWith('/') ? base + path : `${base}/${path}`
}

const JSON_TYPE = 'application/json'

/**
 * The body as JSON. Letters that keyboards write in two ways, such as "फ़", are sent in one, so that searches find them.
 * `singleSpaced` does the same with texts that are compared. Secrets stay as typed, and paths as the service gave them.
 */
export const jsonText = (body: unknown): string =>
  JSON.stringify(body, (name, value: unknown) =>
    typeof value === 'string' && !isSecretField(name) && !name.endsWith('_path') ? value.normalize('NFC') : value,
  )

/** Headers and body of a call that sends JSON or nothing. */
export const jsonCall = (body: unknown): Pick<Exchange<unknown>, 'headers' | 'body' | 'fallbackMessage'> => ({
  headers: body === undefined ? { Accept: JSON_TYPE } : { Accept: JSON_TYPE, 'Content-Type': JSON_TYPE },
  body: jsonText(body),
  fallbackMessage: 'Request failed',
})

const typeOf = ({ headers }: Response) => headers.get('Content-Type') ?? ''

/** Undefined when the body is not JSON, such as the sign-in page of a Wi-Fi network. */
async function readJsonBody(response: Response): Promise<unknown> {
  const text = await response.text()
  if (!text.trim()) return response.status === 204 || typeOf(response).includes('json') ? null : undefined
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

/**
 * True for a body as the service sends it: an object with `data`, a list, or null. A proxy that wants a login answers
 * `{"status":"login required"}`, for example.
 */
const isFromService = (body: unknown): body is { data: unknown } | unknown[] | null =>
  body === null || Array.isArray(body) || (typeof body === 'object' && 'data' in body)

/** Saves memory by keeping equal strings once: each row of a list repeats the ids of its institute, year and class. */
function shareTexts(value: unknown, known: Map<string, string>): unknown {
  if (typeof value === 'string') {
    // Browsers already keep equal short strings only once.
    if (value.length < 10) return value
    const same = known.get(value) ?? value
    known.set(value, same)
    return same
  }
  if (typeof value !== 'object' || value === null) return value
  const members = value as Record<string, unknown>
  for (const name in members) members[name] = shareTexts(members[name], known)
  return value
}

/**
 * Returns the `data` of the service's answer, or the whole body if `isWhole` is set. An empty answer is the service's
 * only with status 204, or after a DELETE: all other answers have a body, so an empty one comes from a proxy.
 */
export async function readAnswer(response: Response, { isWhole = false, mayBeEmpty = false } = {}): Promise<unknown> {
  const body = shareTexts(await readJsonBody(response), new Map())
  const isEmpty = body === null && response.status !== 204 && !mayBeEmpty
  if (isEmpty || !isFromService(body)) throw unansweredError(STRANGER_MESSAGE)
  return !isWhole && body !== null && 'data' in body ? body.data : body
}

/**
 * Returns the file in the response. Throws for HTML or JSON, which comes from a proxy: the service sends no such files.
 */
export async function readFile(response: Response): Promise<Blob> {
  if (/html|json/.test(typeOf(response))) throw unansweredError(STRANGER_MESSAGE)
  return response.blob()
}

async function readFailure(response: Response, fallbackMessage: string): Promise<ApiClientError> {
  const body = (await readJsonBody(response)) as { error?: Record<string, unknown> } | null | undefined
  const { code, message, requestId, details } = body?.error ?? {}
  return new ApiClientError({
    status: response.status,
    code: typeof code === 'string' && code ? code : 'UNKNOWN',
    message: typeof message === 'string' && message ? message : response.statusText || fallbackMessage,
    requestId: typeof requestId === 'string' ? requestId : undefined,
    details,
  })
}
