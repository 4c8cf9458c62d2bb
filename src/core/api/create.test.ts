import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApiClient, type OfflineWrite } from './client.ts'
import type { CreateMemory } from './create.ts'

interface Pupil {
  id: string
  name: string
  bornOn: string | null
}

/** The pupils that the service has. Its list returns them in pages of two. */
let pupils: Pupil[]
let queued: OfflineWrite[]
/** How the service treats the next requests to create a pupil; later ones succeed. */
let fates: (keyof typeof FATES)[]
let isListDown: boolean
let client: ReturnType<typeof openClient>

const make = async (request: Request) => {
  const { name } = (await request.json()) as { name: string }
  pupils.push({ id: `new ${pupils.length}`, name: name.trim(), bornOn: null })
  return Response.json({ data: pupils.at(-1) })
}
const noLine = () => Promise.reject<Response>(new TypeError('Failed to fetch'))
const never = ({ signal }: Request) =>
  new Promise<Response>((_, reject) => {
    signal.addEventListener('abort', () => reject(signal.reason as Error))
  })

const FATES = {
  'the answer is lost': (request: Request) => make(request).then(noLine),
  'an error hides that it was made': (request: Request) => make(request).then(() => refusal(500)),
  'a gateway gives up': (request: Request) => make(request).then(() => refusal(504)),
  'a Wi-Fi answers': () => Promise.resolve(new Response('<html>Sign in</html>')),
  'it is made after the time-out': (request: Request) => {
    setTimeout(() => void make(request.clone()), 20_000)
    return never(request)
  },
  'it never arrives': noLine,
  'the service fails': () => Promise.resolve(refusal(500)),
  'one is there': () => Promise.resolve(refusal(409)),
  'all is well': make,
}
const refusal = (status: number) => Response.json({ error: { message: `Refused with ${status}` } }, { status })

function list({ url }: Request) {
  if (isListDown) return noLine()
  const from = Number(new URL(url).searchParams.get('cursor'))
  const next = from + 2 < pupils.length ? String(from + 2) : null
  return Response.json({ data: pupils.slice(from, from + 2), next_cursor: next, has_more: next !== null })
}

const openClient = () =>
  createApiClient({
    fetchImpl: async (input, init) => {
      const request = new Request(input, init)
      return request.method === 'GET' ? list(request) : FATES[fates.shift() ?? 'all is well'](request)
    },
    getBaseUrl: () => 'https://service.test',
    getAccessToken: async () => 'token',
    isOnline: () => true,
    queueOfflineWrite: async (write) => queued.push(write),
  })

const NAMESAKE = { id: 'old', name: 'Asha Rao', bornOn: null }

/** The id of the new pupil, or the error message that the user sees. */
async function add(
  options: {
    skipOfflineQueue?: boolean
    isUnique?: boolean
    before?: string[]
    house?: string
    name?: string
    replay?: CreateMemory
  } = {},
) {
  const { isUnique, before, house, name = ' asha  rao', ...others } = options
  const recognise = { in: '/pupils?limit=2', like: { name, bornOn: null }, isUnique, before }
  const call = client.post<Pupil>('/pupils', { name: options.name ?? 'Asha Rao ', house }, { recognise, ...others })
  const outcome = call.then(
    ({ id }) => id,
    (error: Error) => error.message,
  )
  await vi.advanceTimersByTimeAsync(40_000)
  return outcome
}

beforeEach(() => {
  vi.useFakeTimers()
  pupils = [{ id: 'other', name: 'Ravi', bornOn: null }, { ...NAMESAKE }, { ...NAMESAKE, id: 'older' }]
  queued = []
  fates = []
  isListDown = false
  client = openClient()
})
afterEach(() => void vi.useRealTimers())

test.each<[keyof typeof FATES, string]>([
  ['the answer is lost', 'new 3'],
  ['an error hides that it was made', 'new 3'],
  ['a gateway gives up', 'new 3'],
  ['it is made after the time-out', 'new 3'],
  ['it never arrives', 'Not saved. Try again.'],
  ['a Wi-Fi answers', 'Not saved. Try again.'],
  ['the service fails', 'Not saved. Try again.'],
])('when %s, the list shows whether the record was created, and namesakes do not count', async (fate, outcome) => {
  fates = [fate]
  expect(await add({ skipOfflineQueue: true })).toBe(outcome)
  expect(queued).toEqual([])
})

test('a record is recognised although the service writes its letters in another way', async () => {
  fates = ['the answer is lost']
  expect(await add({ skipOfflineQueue: true, name: '\u095Eातिमा' })).toBe('new 3')
})

test('a second press finds what the first one has made after all', async () => {
  setTimeout(() => (isListDown = true), 1)
  fates = ['it is made after the time-out']
  expect(await add({ skipOfflineQueue: true })).toMatch('Not confirmed')
  isListDown = false
  expect(await add({ skipOfflineQueue: true })).toBe('new 3')
  expect(pupils).toHaveLength(4)
})

test('a create that waits on the device knows whether it was sent, and who was there before', async () => {
  isListDown = true
  expect(await add()).toMatch('Saved offline')
  isListDown = false
  fates = ['it never arrives']
  expect(await add()).toMatch('Not confirmed yet')
  expect(queued).toMatchObject([{ path: '/pupils' }, { attempt: { before: ['old', 'older'] } }])
  expect(queued[0]).not.toHaveProperty('attempt')
})

test.each([
  ['a moment ago', -5000, 'Not confirmed yet'],
  ['a while ago', -60_000, 'new 3'],
  ['while the clock was a day ahead', 86_400_000, 'new 3'],
])('a waiting create that was sent %s is sent again only if it can no longer arrive', async (_, age, outcome) => {
  const replay = { attempt: { sentAt: Date.now() + age, before: ['old', 'older'] }, keep: () => {} }
  expect(await add({ replay })).toMatch(outcome)
})

test('what the service has refused to make does not wait on the device', async () => {
  fates = ['the service fails']
  expect(await add()).toBe('Not saved. Try again.')
  expect(queued).toEqual([])
})

test('a create that the service accepts only once is repeated at once', async () => {
  fates = ['it never arrives']
  pupils = []
  expect(await add({ isUnique: true })).toBe('new 0')
})

test.each([
  ['all that was sent', undefined, 'old'],
  ['something else', 'Banyan', 'Refused with 409'],
])('a create refused because of a record with %s is not mixed up with a colleague’s', async (_, house, outcome) => {
  fates = ['one is there']
  expect(await add({ isUnique: true, house })).toBe(outcome)
})

test('a look-up that fails for a moment does not make the user’s own record a colleague’s', async () => {
  isListDown = true
  setTimeout(() => (isListDown = false), 1000)
  fates = ['one is there']
  expect(await add({ isUnique: true })).toBe('old')
})

test('as long as the list cannot be read, the user’s own record is not taken for a colleague’s', async () => {
  isListDown = true
  fates = ['one is there']
  expect(await add({ isUnique: true, before: [] })).toMatch('Not confirmed yet')
  expect(queued).toMatchObject([{ attempt: { before: [] } }])
})
