import { beforeEach, expect, test, vi } from 'vitest'
import type { SessionRefreshOutcome } from '../auth/refreshOutcome.ts'
import { createApiClient, type OfflineWrite } from './client.ts'
import { formatApiErrorMessage } from './error.ts'

type Answer = (request: Request) => Response | Promise<Response>

let answer: Answer
let requests: Request[]
let queued: OfflineWrite[]
let isOnline: boolean
let token: string | null
let refreshTo: string | null
let refreshOutcome: SessionRefreshOutcome['kind']
let generation: number
let userId: string | null
let pageUserId: string
let session: AbortController
const onUnauthorized = vi.fn()

const client = createApiClient({
  fetchImpl: async (input, init) => {
    const request = new Request(input, init)
    requests.push(request)
    return answer(request)
  },
  getBaseUrl: () => 'https://service.test//',
  getAccessToken: async () => token,
  tryRefreshSession: async () => {
    if (refreshOutcome === 'refreshed') token = refreshTo
    return { kind: refreshOutcome }
  },
  getSessionGeneration: () => generation,
  getSessionUserId: () => userId,
  getPageUserId: () => pageUserId,
  getSessionSignal: () => session.signal,
  onUnauthorized,
  isOnline: () => isOnline,
  queueOfflineWrite: async (write) => queued.push(write),
})

const json = (body: unknown, status = 200) => Response.json(body, { status })
const refuse: Answer = () => json({ error: { code: 'UNAUTHENTICATED', message: 'Token expired' } }, 401)
const failToConnect: Answer = () => Promise.reject(new TypeError('Failed to fetch'))
const neverAnswer: Answer = ({ signal }) =>
  new Promise((_, reject) => {
    signal.addEventListener('abort', () => reject(signal.reason as Error))
    signal.throwIfAborted()
  })

beforeEach(() => {
  answer = () => json({ data: 'fine' })
  requests = []
  queued = []
  isOnline = true
  token = 'old'
  refreshTo = 'new'
  refreshOutcome = 'refreshed'
  generation = 1
  userId = 'asha'
  pageUserId = 'asha'
  session = new AbortController()
  onUnauthorized.mockClear()
})

test.each([
  ['the data member', { data: [1] }, {}, [1]],
  ['null as data', { data: null }, {}, null],
  ['the whole body on request', { data: [1], has_more: true }, { envelope: true }, { data: [1], has_more: true }],
  ['a bare list', [1, 2], {}, [1, 2]],
])('a call answers %s', async (_, body, options, result) => {
  answer = () => json(body)
  expect(await client.get('api/v1/things', options)).toEqual(result)
  expect(requests[0]?.url).toBe('https://service.test/api/v1/things')
  expect(requests[0]?.headers.get('Authorization')).toBe('Bearer old')
})

test.each([
  ['without content', { status: 204 }],
  ['of empty JSON', { headers: { 'Content-Type': 'application/json' } }],
])('an answer %s reads as null', async (_, init) => {
  answer = () => new Response(null, init)
  expect(await client.delete('/things/1')).toBeNull()
})

test('letters that can be written in two ways are sent in one, but secrets and paths unchanged', async () => {
  const [typed, usual] = ['\u095Eातिमा', '\u092B\u093Cातिमा']
  const body = { name: typed, parents: [{ name: typed }], new_password: typed, banner_asset_path: typed }
  await client.patch('/students/1', body)
  const withOthers = async () => body
  await client.patch('/students/1', body, { complete: { withChoicesOfOthers: withOthers } })
  for (const request of requests) {
    expect(await request.json()).toEqual({ ...body, name: usual, parents: [{ name: usual }] })
  }
})

test('an answer without content is one, although browsers give it a body', async () => {
  answer = () => Object.defineProperty(new Response(null, { status: 204 }), 'body', { value: new ReadableStream() })
  expect(await client.post('/things/1/decide', {})).toBeNull()
  expect(queued).toEqual([])
})

const asPage = { headers: { 'Content-Type': 'text/html' } }

test.each<[string, Answer]>([
  ['the sign-in page of a Wi-Fi', () => new Response('<html>', asPage)],
  ['an empty page', () => new Response('', asPage)],
  ['the JSON of a proxy', () => json({ status: 'login required' })],
])('%s is no answer: lists are not empty, files not saved, and a change waits', async (_, foreign) => {
  answer = foreign
  await expect(client.get('/things')).rejects.toMatchObject({ code: 'NETWORK_ERROR' })
  await expect(client.get('/things', { envelope: true })).rejects.toMatchObject({ code: 'NETWORK_ERROR' })
  await expect(client.download('/things.csv')).rejects.toMatchObject({ code: 'NETWORK_ERROR' })
  await expect(client.delete('/things/1')).rejects.toMatchObject({ code: 'QUEUED_OFFLINE' })
})

test('an empty answer to a change does not count as saved', async () => {
  answer = () => new Response('', { headers: { 'Content-Type': 'application/json' } })
  await expect(client.patch('/things/1', { a: 1 })).rejects.toMatchObject({ code: 'QUEUED_OFFLINE' })
  await expect(client.post('/things', { a: 1 }, { skipOfflineQueue: true })).rejects.toThrow('No answer')
})

test.each([
  ['the code of the service', { error: { code: 'CONFLICT', message: 'Taken' } }, 'CONFLICT', 'Taken'],
  ['a code of its own where there is none', { error: {} }, 'UNKNOWN', 'Request failed'],
  ['a code of its own for a body without sense', 'oops', 'UNKNOWN', 'Request failed'],
])('a failure carries %s', async (_, body, code, message) => {
  answer = () => json(body, 409)
  await expect(client.post('/things', {})).rejects.toMatchObject({ status: 409, code, message })
  expect(queued).toEqual([])
})

test.each<[string, boolean, Answer, Parameters<typeof client.request>[1], string]>([
  ['made offline', false, failToConnect, { method: 'PATCH', body: { a: 1 } }, 'QUEUED_OFFLINE'],
  ['that finds no connection', true, failToConnect, { method: 'DELETE' }, 'QUEUED_OFFLINE'],
  ['that times out', true, neverAnswer, { method: 'PUT', body: [1], timeoutMs: 40 }, 'QUEUED_OFFLINE'],
  ['cancelled before it began', false, neverAnswer, { body: 1, signal: AbortSignal.abort() }, 'NETWORK_ERROR'],
  ['that must not wait', false, failToConnect, { body: { a: 1 }, skipOfflineQueue: true }, 'NETWORK_ERROR'],
  ['with a PIN', false, failToConnect, { body: { name: 'Asha', app_account_pin: '4711' } }, 'NETWORK_ERROR'],
  ['that leaves the PIN', false, failToConnect, { method: 'PUT', body: { app_account_pin: null } }, 'QUEUED_OFFLINE'],
  ['of a signed-out visitor', false, failToConnect, { body: 1, skipAuth: true }, 'NETWORK_ERROR'],
])('a write %s ends as it should', async (_, online, network, options, code) => {
  isOnline = online
  answer = network
  await expect(client.request('/things', options)).rejects.toMatchObject({ status: 0, code })
  const write = { method: options?.method, path: '/things', body: options?.body, userId: 'asha' }
  expect(queued).toEqual(code === 'QUEUED_OFFLINE' ? [write] : [])
})

test.each<[string, () => Promise<unknown>, unknown[][], string[]]>([
  ['goes out whole', async () => ['mine', 'theirs'], [], ['mine', 'theirs']],
  [
    'waits while the rest cannot be read',
    () => client.get('/rest', { skipAuth: true }),
    [[['mine'], 'withWholeRole']],
    [],
  ],
  ['fails when reading the rest is refused', async () => Promise.reject(new Error('Refused')), [], []],
])('a change of a part %s', async (_, complete, kept, sent) => {
  answer = (request) => (request.method === 'GET' ? failToConnect(request) : json({ data: 1 }))
  await client.put('/things', ['mine'], { complete: { withWholeRole: complete } }).catch(() => null)
  expect(queued.map(({ body, completion }) => [body, completion])).toEqual(kept)
  const writes = requests.filter(({ method }) => method === 'PUT')
  expect(await Promise.all(writes.map((request) => request.json()))).toEqual(sent.length > 0 ? [sent] : [])
})

const breakDown = () => json({ error: { message: 'Internal Server Error' } }, 500)

test.each<[string, Answer, object, string, number]>([
  ['an action that can be repeated', breakDown, { record: 'payment 1' }, 'fine', 2],
  ['one that cannot wait', failToConnect, { record: 'payment 1', skipOfflineQueue: true }, 'fine', 2],
  ['a create without `recognise`', breakDown, {}, 'Internal Server Error', 1],
])('after an unclear failure, %s is repeated only if that is safe', async (_, fail, options, outcome, times) => {
  answer = (request) => (requests.length === 1 ? fail(request) : json({ data: 'fine' }))
  const call = client.post('/payments/1/void', {}, options)
  expect(await call.catch((error: Error) => error.message)).toBe(outcome)
  expect(requests).toHaveLength(times)
})

test('a write that its caller cancels on the way is not queued', async () => {
  answer = neverAnswer
  const signal = AbortSignal.timeout(5)
  await expect(client.post('/things', {}, { signal })).rejects.toMatchObject({ message: 'Request cancelled' })
  expect(queued).toEqual([])
})

test('a write whose answer breaks off is not queued: the service has done it', async () => {
  answer = () => new Response(new ReadableStream({ start: (stream) => stream.error(new TypeError('terminated')) }))
  await expect(client.post('/payments', {})).rejects.toMatchObject({ message: 'Network request failed' })
  expect(queued).toEqual([])
})

test.each([
  ['arrives slowly is read to its end', [0, 9, 18, 27, 36], false],
  ['falls silent half-way times out', [0, 9, 60], true],
])('an answer that %s', async (_, seconds, isLost) => {
  vi.useFakeTimers()
  const parts = ['{"data":[1', ...seconds.slice(2).map(() => ',1'), ']}']
  answer = ({ signal }) =>
    new Response(
      new ReadableStream({
        start(stream) {
          signal.addEventListener('abort', () => stream.error(signal.reason))
          for (const [index, second] of seconds.entries())
            setTimeout(() => !signal.aborted && stream.enqueue(new TextEncoder().encode(parts[index])), second * 1000)
          setTimeout(() => !signal.aborted && stream.close(), seconds.at(-1)! * 1000 + 1)
        },
      }),
    )
  const reading = client.get('/payments').catch(({ message }: Error) => message)
  await vi.advanceTimersByTimeAsync(61_000).finally(() => vi.useRealTimers())
  expect(await reading).toEqual(isLost ? expect.stringContaining('timed out') : [1, 1, 1, 1])
})

test('a queued write belongs to the user who made it, also when it fails after the sign-out', async () => {
  answer = neverAnswer
  const write = expect(client.post('/payments', {}, { timeoutMs: 40 })).rejects.toMatchObject({
    code: 'QUEUED_OFFLINE',
  })
  await expect.poll(() => requests).toHaveLength(1)
  userId = 'ravi'
  await write
  expect(queued).toMatchObject([{ userId: 'asha' }])
})

test('a refused token is renewed and the call repeated, once', async () => {
  answer = (request) => (request.headers.get('Authorization') === 'Bearer new' ? json({ data: 1 }) : refuse(request))
  expect(await client.post('/things', { a: 1 })).toBe(1)
  expect(await Promise.all(requests.map((request) => request.text()))).toEqual(['{"a":1}', '{"a":1}'])

  answer = refuse
  await expect(client.get('/things')).rejects.toMatchObject({ status: 401, message: 'Token expired' })
  expect(requests).toHaveLength(4)
  expect(onUnauthorized).toHaveBeenCalledOnce()
})

test.each([
  ['a refused refresh', 'invalid', 401, 1],
  ['a refresh in a weak network', 'transient', 0, 0],
  ['a refresh that fails oddly', 'unknown', 0, 0],
] as const)('%s signs out only when the session is over', async (_, outcome, status, signOuts) => {
  answer = refuse
  refreshOutcome = outcome
  await expect(client.get('/things')).rejects.toMatchObject({ status })
  token = null
  await expect(client.get('/things')).rejects.toMatchObject({ status })
  expect(onUnauthorized).toHaveBeenCalledTimes(signOuts * 2)
})

test('a write waits for the next sign-in when the session is over, but not when a new token is refused as well', async () => {
  answer = refuse
  await expect(client.post('/payments', {})).rejects.toMatchObject({ status: 401 })
  expect(queued).toEqual([])
  refreshOutcome = 'invalid'
  await expect(client.post('/payments', {})).rejects.toMatchObject({ code: 'QUEUED_OFFLINE' })
  expect(queued).toMatchObject([{ path: '/payments', userId: 'asha' }])
})

test('a write that begins only after the session has ended waits for the user who started it', async () => {
  answer = () => {
    userId = null
    token = null
    refreshOutcome = 'invalid'
    return refuse(new Request('https://service.test'))
  }
  await client.get('/years').catch(() => [])
  await expect(client.post('/enrollments', {})).rejects.toMatchObject({ code: 'QUEUED_OFFLINE' })
  expect(queued).toMatchObject([{ path: '/enrollments', userId: 'asha' }])
})

test('a write that is refused late leaves the next session alone, and waits for its own user', async () => {
  answer = (request) => {
    generation += 1
    userId = 'ravi'
    return refuse(request)
  }
  await expect(client.post('/payments', {})).rejects.toMatchObject({ code: 'QUEUED_OFFLINE' })
  expect(queued).toMatchObject([{ userId: 'asha' }])
  expect(requests).toHaveLength(1)
  expect(onUnauthorized).not.toHaveBeenCalled()
})

test('a waiting write is not sent by the next user, whose session goes on', async () => {
  pageUserId = 'ravi'
  userId = 'ravi'
  const replay = { userId: 'asha', keep: () => {} }
  await expect(client.post('/payments', {}, { replay })).rejects.toMatchObject({ status: 401 })
  expect(requests).toEqual([])
  expect(onUnauthorized).not.toHaveBeenCalled()
})

test('a form with a file is sent unchanged and never queued', async () => {
  const form = new FormData()
  form.set('photo', new Blob(['x']), 'a.png')
  answer = async (request) => json({ data: [...(await request.formData()).keys()] })
  expect(await client.uploadForm('/photos', form)).toEqual(['photo'])
  answer = failToConnect
  await expect(client.uploadForm('/photos', form)).rejects.toMatchObject({ code: 'NETWORK_ERROR' })
  expect(queued).toEqual([])
})

test('a download has its file name', async () => {
  const headers = { 'Content-Disposition': 'attachment; filename="marks 8-B.pdf"', 'Content-Type': 'application/pdf' }
  answer = () => new Response('%PDF', { headers })
  const { blob, ...rest } = await client.download('/reports/1')
  expect(await blob.text()).toBe('%PDF')
  expect(rest).toEqual({ fileName: 'marks 8-B.pdf', contentType: 'application/pdf' })
})

test.each([
  [
    'Request validation failed',
    { phone: ['too short', 'no digits'], name: 'missing', age: 3 },
    'phone: too short; phone: no digits; name: missing',
  ],
  ['Not saved', { name: 'missing' }, 'Not saved (name: missing)'],
  ['Resource conflict', undefined, 'That item already exists — try a different name'],
  ['  ', undefined, 'Something went wrong'],
])('the text that the user sees for "%s"', async (message, details, text) => {
  answer = () => json({ error: { message, details } }, 422)
  const error: unknown = await client.get('/things').catch((failure: unknown) => failure)
  expect(formatApiErrorMessage(error, 'Something went wrong')).toBe(text)
})
