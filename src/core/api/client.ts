import {
  asSessionRefreshOutcome,
  isRecoverableRefreshFailure,
  type SessionRefreshOutcome,
} from '../auth/refreshOutcome.ts'
import { isDeviceOnline } from '../online.ts'
import { withoutSecrets } from '../secretWords.ts'
import { type CreateAttempt, type CreateMemory, createOnce, LookalikeError, rememberCreates } from './create.ts'
import {
  ApiClientError,
  hasNoResponse,
  isAnswerLost,
  isWorthRepeating,
  networkError,
  SessionOverError,
} from './error.ts'
import { exchange, jsonCall, jsonText, readAnswer, readFile, resolveUrl, usualTimeoutMs } from './exchange.ts'
import { withQuery } from './lists.ts'
import {
  type ApiWrite,
  type CompletionName,
  isAlreadyRemoved,
  isRepeatable,
  type Recognition,
  type WriteOptions,
} from './write.ts'

/** For calls that carry a file: a phone in a weak network takes half a minute for a picture. */
export const UPLOAD_TIMEOUT_MS = 60_000

interface ApiRequestOptions<Result = unknown> extends WriteOptions<Result> {
  /** Default: POST if there is a body, otherwise GET. */
  method?: string
  /** Any JSON value. */
  body?: unknown
  /** Send no Authorization header: for calls made before anybody is signed in. */
  skipAuth?: boolean
  /**
   * Set when the offline queue sends the write, so that the client neither queues it again nor makes it wait for
   * earlier writes. If the write is a create, this object remembers its attempts. `userId` is the user who made it.
   */
  replay?: CreateMemory & { userId?: string }
  /** Use this token instead of the session's. */
  accessToken?: string
  timeoutMs?: number
  signal?: AbortSignal
  /** Return the whole body of the answer, not only its `data`. */
  envelope?: boolean
}

interface ApiDownload {
  blob: Blob
  fileName: string | null
  contentType: string | null
}

export interface OfflineWrite extends ApiWrite {
  /** Who was signed in when the write was made, which may be long before it is queued. */
  userId: string | null
  /** The write was sent and got no answer. */
  mayHaveArrived?: boolean
  /**
   * Set instead of `mayHaveArrived` for a create with `recognise`: the service's list shows later whether the create
   * arrived.
   */
  attempt?: CreateAttempt
  /** Matching records that the service already has. One of them may have been created by this write. */
  found?: LookalikeError['found']
}

export type DuplicateHandler = (write: Pick<ApiWrite, 'path' | 'body'>, areThere: () => Promise<boolean>) => void

interface ApiClientConfig {
  fetchImpl?: typeof fetch
  defaultTimeoutMs?: number
  getBaseUrl: () => string
  getAccessToken: () => Promise<string | null>
  tryRefreshSession?: (refusedToken?: string) => Promise<SessionRefreshOutcome | boolean>
  getSessionGeneration?: () => number
  getSessionUserId?: () => string | null
  /** The user to whom new requests belong, also after the session has ended. */
  getPageUserId?: () => string | null
  /** Aborted when the session ends. */
  getSessionSignal?: () => AbortSignal
  onUnauthorized?: () => void
  /** Called when the service refuses a request with status 403, because the user lacks the permission. */
  onForbidden?: () => void
  /**
   * Handler for records that were created twice because the browser repeated the request. Without one, the client does
   * not look for duplicates.
   */
  getDuplicateHandler?: () => DuplicateHandler | null
  isOnline?: () => boolean
  queueOfflineWrite?: (write: OfflineWrite) => Promise<unknown>
  /** Whether the offline queue sends its writes automatically. */
  syncsByItself?: () => boolean
  /** Calls `send` after the earlier changes of the same record. `mayGo` is false when one of them could not be sent. */
  sendInOrder?: <Result>(write: ApiWrite, send: (mayGo: boolean) => Promise<Result>) => Promise<Result>
}

type BodyOptions<Result = unknown> = Omit<ApiRequestOptions<Result>, 'method' | 'body'>

export interface ApiClient {
  request<Result = unknown>(path: string, options?: ApiRequestOptions<Result>): Promise<Result>
  get<Result = unknown>(path: string, options?: BodyOptions): Promise<Result>
  delete<Result = unknown>(path: string, options?: Omit<ApiRequestOptions, 'method'>): Promise<Result>
  post<Result = unknown>(path: string, body?: unknown, options?: BodyOptions<Result>): Promise<Result>
  patch<Result = unknown>(path: string, body?: unknown, options?: BodyOptions): Promise<Result>
  put<Result = unknown>(path: string, body?: unknown, options?: BodyOptions): Promise<Result>
  uploadForm<Result = unknown>(path: string, form: FormData, options?: BodyOptions): Promise<Result>
  download(path: string, options?: BodyOptions): Promise<ApiDownload>
}

/** A request, and the session in which it began. */
interface Call<Result> {
  path: string
  method: string
  headers: Record<string, string>
  body?: BodyInit
  options: ApiRequestOptions
  /** The write as the offline queue would keep it; null when it must not be queued. */
  queueable: { body: unknown } | null
  fallbackMessage: string
  read: (response: Response) => Promise<Result>
  generation: number | undefined
  userId: string | null
  isRepetition?: boolean
}

type CallPlan<Result> = Omit<Call<Result>, 'generation' | 'userId' | 'isRepetition'>

export function createApiClient(config: ApiClientConfig): ApiClient {
  const isOnline = config.isOnline ?? isDeviceOnline
  const memoryOfCreate = rememberCreates()

  function start<Result>(plan: CallPlan<Result>): Promise<Result> {
    const { method, path, options } = plan
    const userId = options.replay?.userId ?? config.getPageUserId?.() ?? null
    const call = { ...plan, generation: config.getSessionGeneration?.(), userId }
    const go = () =>
      (options.recognise ? create(call, options.recognise) : perform(call)).catch(async (error: unknown) => {
        // The session has ended, so the user is led to the sign-in page and the form is gone. Queue the write instead:
        // it is sent once the same user has signed in again.
        if (error instanceof SessionOverError && userId !== null) await queueIfPossible(call, QUEUED_MESSAGES.signedOut)
        throw error
      })
    const signal = config.getSessionSignal?.()
    const belongsToSession = !options.skipAuth && !options.accessToken
    if (signal && belongsToSession && !isWrite(method)) return untilAborted(go(), signal)
    if (!config.sendInOrder || !isWrite(method) || options.skipAuth || options.replay) return go()
    const write = { method: method.toUpperCase(), path, body: options.body, record: options.record }
    return config.sendInOrder(write, async (mayGo) => {
      if (mayGo) return go()
      await queueIfPossible(call, QUEUED_MESSAGES.behind)
      throw networkError('Not saved: an earlier change is still waiting to be sent. Retry or discard that one first.')
    })
  }

  async function create<Result>(
    call: Call<Result>,
    { in: place = placeOf(call), ...rest }: Recognition,
  ): Promise<Result> {
    if (!isOnline()) return perform(call)
    const recognise = { ...rest, in: place }
    const key = JSON.stringify([call.userId, place, rest.like])
    const memory = call.options.replay ?? call.options.memory ?? memoryOfCreate(key)
    const isAwaited = !call.queueable && !call.options.replay
    const send = () => perform({ ...call, queueable: null })
    const patch = (id: string, changes: object) =>
      request(`${call.path}/${id}`, { method: 'PATCH', body: changes, skipOfflineQueue: true })
    const { body, correct = patch, afterwards } = call.options
    const tellDuplicate = config.getDuplicateHandler?.()
    const onDuplicate = tellDuplicate
      ? (areThere: () => Promise<boolean>) => tellDuplicate({ path: call.path, body }, areThere)
      : undefined
    try {
      return await createOnce({
        memory,
        recognise,
        body,
        send,
        client: { request },
        isAwaited,
        correct,
        afterwards,
        onDuplicate,
      })
    } catch (error) {
      const { attempt } = memory
      // Forget the attempt in this page, because from now on the offline queue keeps it.
      if (call.queueable) memory.keep()
      if (error instanceof LookalikeError) await queueIfPossible(call, error.message, { found: error.found })
      if (attempt || isAnswerLost(error))
        await queueIfPossible(call, attempt && QUEUED_MESSAGES.open, attempt && { attempt })
      throw error
    }
  }

  async function perform<Result>(call: Call<Result>): Promise<Result> {
    const url = resolveUrl(config.getBaseUrl(), call.path)
    if (!isOnline() && !call.options.signal?.aborted) await queueIfPossible(call)

    const whole = await completed(call)
    const token = call.options.skipAuth ? null : await requireToken(call)
    try {
      return await send(whole, url, token)
    } catch (error) {
      if (token && error instanceof ApiClientError && error.status === 403) config.onForbidden?.()
      if (!token || !(error instanceof ApiClientError) || error.status !== 401) throw error
      await recoverSession(call, token, error)
    }
    return perform({ ...call, options: { ...call.options, accessToken: undefined }, isRepetition: true })
  }

  /**
   * For a write with `complete`, returns the call with the whole body, built from the service's current data. If that
   * data cannot be read, the write is queued, because a body with older data would undo the changes of colleagues.
   */
  async function completed<Result>(call: Call<Result>): Promise<Call<Result>> {
    const [complete] = Object.values(call.options.complete ?? {})
    if (!complete) return call
    try {
      return { ...call, body: jsonText(await complete({ path: call.path, body: call.options.body })) }
    } catch (error) {
      if (hasNoResponse(error) || isAnswerLost(error)) await queueIfPossible(call)
      throw error
    }
  }

  /**
   * Sends the request. After an unclear failure, such as a 500 or a lost connection, a write that is safe to repeat and
   * was not queued is sent once more.
   */
  async function send<Result>(call: Call<Result>, url: string, token: string | null): Promise<Result> {
    const isRepeated = isWrite(call.method) && !call.options.recognise && canRepeat(call)
    try {
      return await sendOnce(call, url, token)
    } catch (error) {
      if (!isRepeated || !isWorthRepeating(error) || !isOnline()) throw error
      return sendOnce(call, url, token).catch((failure: unknown) => {
        if (isAlreadyRemoved(call.options, failure)) return undefined as Result
        throw failure
      })
    }
  }

  function sendOnce<Result>(call: Call<Result>, url: string, token: string | null): Promise<Result> {
    return exchange(url, {
      ...call,
      headers: token ? { ...call.headers, Authorization: `Bearer ${token}` } : call.headers,
      timeoutMs: call.options.timeoutMs ?? usualTimeoutMs(isOnline(), config.defaultTimeoutMs),
      signal: call.options.signal,
      fetchImpl: config.fetchImpl,
      onNoAnswer: async (failure) => {
        if (!canRepeat(call)) await queueIfPossible(call, QUEUED_MESSAGES.unanswered, { mayHaveArrived: true })
        else if (hasNoResponse(failure)) await queueIfPossible(call)
      },
    })
  }

  /**
   * Adds the write to the offline queue and throws QUEUED_OFFLINE, which counts as saved. Returns when the call cannot
   * be queued.
   */
  async function queueIfPossible(
    {
      queueable,
      method,
      path,
      options: { record, expectedFields, recognise, afterwards, complete },
      userId,
    }: Call<unknown>,
    message = config.syncsByItself?.() === false ? QUEUED_MESSAGES.byHand : QUEUED_MESSAGES.offline,
    fate: Pick<OfflineWrite, 'attempt' | 'mayHaveArrived' | 'found'> = {},
  ): Promise<void> {
    if (!queueable || !config.queueOfflineWrite) return
    const [completion] = Object.keys(complete ?? {}) as CompletionName[]
    const write = {
      method,
      path,
      body: queueable.body,
      ...(completion && { completion }),
      userId,
      ...(record && { record }),
      ...(expectedFields !== undefined && { expectedFields }),
      ...(recognise && { recognise }),
      ...(afterwards && { afterwards }),
      ...fate,
    }
    await config.queueOfflineWrite(write)
    const text = afterwards ? `${message}, and ${afterwards}` : message
    throw new ApiClientError({ status: 0, code: 'QUEUED_OFFLINE', message: text, details: { queued: true } })
  }

  async function requireToken(call: Call<unknown>): Promise<string> {
    const { accessToken } = call.options
    if (accessToken) return accessToken
    const token = await sessionToken(call)
    // Another user may have signed in meanwhile. Their token would send this call under the wrong name.
    const sessionUserId = config.getSessionUserId?.() ?? null
    const isOwn = call.userId === null || call.userId === sessionUserId
    if (token && isOwn) return token
    // The session of the other user goes on, also one that is just beginning: it has a token, but no user yet.
    if (!token && (isOwn || sessionUserId === null)) reportUnauthorized(call)
    throw sessionOver()
  }

  async function sessionToken(call: Call<unknown>): Promise<string | null> {
    const token = await config.getAccessToken()
    if (token || call.isRepetition || !config.tryRefreshSession) return token
    return (await refreshSession()) ? config.getAccessToken() : null
  }

  /**
   * Returns whether there is a new session. Throws after a temporary failure, which does not mean that the session has
   * ended.
   */
  async function refreshSession(refusedToken?: string): Promise<boolean> {
    const outcome = asSessionRefreshOutcome((await config.tryRefreshSession?.(refusedToken)) ?? false)
    if (isRecoverableRefreshFailure(outcome)) {
      throw networkError('Session refresh temporarily unavailable — check your connection and try again')
    }
    return outcome.kind === 'refreshed'
  }

  /** Called after a 401. Returns if the session was renewed, so that the call can be repeated, and throws otherwise. */
  async function recoverSession(call: Call<unknown>, refusedToken: string, failure: ApiClientError): Promise<void> {
    if (!call.isRepetition && config.tryRefreshSession && (await refreshSession(refusedToken))) return
    reportUnauthorized(call)
    // A `SessionOverError` queues the call. Do not queue a call that is refused even with a new token, because it would
    // end each new session.
    throw call.isRepetition ? failure : new SessionOverError(failure)
  }

  /** Reports that the service no longer accepts the session, unless the refused call was made in an earlier session. */
  function reportUnauthorized({ generation }: Call<unknown>): void {
    if (generation === undefined || generation === config.getSessionGeneration?.()) config.onUnauthorized?.()
  }

  async function request<Result>(path: string, options: ApiRequestOptions = {}): Promise<Result> {
    const method = options.method ?? (options.body === undefined ? 'GET' : 'POST')
    return start({
      ...jsonCall(options.body),
      path,
      method,
      options,
      queueable: isQueueable(method, options) ? { body: options.body } : null,
      read: async (response) =>
        (await readAnswer(response, { isWhole: options.envelope, mayBeEmpty: method === 'DELETE' })) as Result,
    })
  }

  return {
    request,
    get: (path, options) => request(path, { ...options, method: 'GET' }),
    delete: (path, options) => request(path, { ...options, method: 'DELETE' }),
    post: (path, body, options) => request(path, { ...options, method: 'POST', body }),
    patch: (path, body, options) => request(path, { ...options, method: 'PATCH', body }),
    put: (path, body, options) => request(path, { ...options, method: 'PUT', body }),
    uploadForm: <Result>(path: string, form: FormData, options: BodyOptions = {}) =>
      start({
        path,
        method: 'POST',
        // The browser adds the content type, since only it knows the form's boundary.
        headers: { Accept: 'application/json' },
        body: form,
        options,
        queueable: null,
        fallbackMessage: 'Upload failed',
        read: async (response) => (await readAnswer(response)) as Result,
      }),
    download: (path, options = {}) =>
      start({
        path,
        method: 'GET',
        headers: { Accept: '*/*' },
        options,
        queueable: null,
        fallbackMessage: 'Download failed',
        read: async (response) => ({
          blob: await readFile(response),
          fileName: /filename="([^"]+)"/i.exec(response.headers.get('Content-Disposition') ?? '')?.[1] ?? null,
          contentType: response.headers.get('Content-Type'),
        }),
      }),
  }
}

const QUEUED_MESSAGES = {
  offline: 'Saved offline — will sync when you are back online',
  byHand: 'Saved on this device — will sync when you press "Sync now"',
  signedOut: 'Saved on this device — will sync once you have signed in again',
  behind: 'Saved on this device — will sync after an earlier change, which may need your attention',
  open: 'Not confirmed yet — will be sent again automatically if it did not arrive',
  unanswered: 'No answer — check whether it arrived before you send it again',
}

const sessionOver = () =>
  new SessionOverError({ status: 401, code: 'UNAUTHENTICATED', message: 'Authentication required' })

/**
 * A read that is still on its way when the session ends fails at once: the change that waits for it can then be kept, or
 * reported as not saved, while its user is still there.
 */
function untilAborted<Result>(read: Promise<Result>, signal: AbortSignal): Promise<Result> {
  return new Promise((resolve, reject) => {
    const stop = () => reject(sessionOver())
    signal.addEventListener('abort', stop)
    void read.then(resolve, reject).finally(() => signal.removeEventListener('abort', stop))
  })
}

const isWrite = (method: string) => !['GET', 'HEAD', 'OPTIONS'].includes(method.toUpperCase())

const placeOf = ({ path, options }: Pick<Call<unknown>, 'path' | 'options'>) =>
  withQuery(path, { institute_id: (options.body as { institute_id?: string } | undefined)?.institute_id })

/** False for writes that could create a second record if they were sent again, such as payments and messages. */
const canRepeat = ({ method, options }: Pick<Call<unknown>, 'method' | 'options'>) =>
  isRepeatable({ ...options, method: method.toUpperCase() })

const hasSecret = (body: unknown) => JSON.stringify(body) !== JSON.stringify(body, withoutSecrets)

function isQueueable(method: string, { body, skipAuth, skipOfflineQueue, replay }: ApiRequestOptions): boolean {
  if (skipAuth || skipOfflineQueue || replay) return false
  return isWrite(method) && !(body instanceof FormData || body instanceof Blob || hasSecret(body))
}
