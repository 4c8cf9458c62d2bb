import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest'
import { FakeStorage } from '../testing/fakeStorage.ts'
import { classifySupabaseRefreshFailure } from './refreshOutcome.ts'

const STORAGE_KEY = 'tavrin.admin.supabase.auth.v1'
const user = { id: 'asha', email: 'asha@school.test' }

let storage: FakeStorage
let device: { onLine: boolean }
let refreshes: string[]
let answerRefresh: () => Response | Promise<Response>

beforeEach(() => {
  storage = new FakeStorage()
  device = { onLine: true }
  refreshes = []
  answerRefresh = () => Response.json(session(`token-${refreshes.length}`, 3600))
  vi.stubGlobal('localStorage', storage)
  vi.stubGlobal('sessionStorage', new FakeStorage())
  vi.stubGlobal('window', new EventTarget())
  vi.stubGlobal('location', { origin: 'https://school.test', hash: '' })
  vi.stubGlobal('navigator', device)
  // The library checks its session every 30 s, even after this test file has ended.
  vi.stubGlobal('setInterval', () => 0)
  vi.stubGlobal('fetch', async (_: unknown, init: RequestInit) => {
    refreshes.push((JSON.parse(init.body as string) as { refresh_token: string }).refresh_token)
    return answerRefresh()
  })
})

// The next test file must not share the modules loaded here.
afterAll(() => void vi.resetModules())
afterEach(async () => {
  // The library also checks its session right after its start, which must not happen in the next test.
  await new Promise((resolve) => setTimeout(resolve))
  vi.unstubAllGlobals()
})

const session = (token: string, secondsLeft: number) => ({
  access_token: token,
  refresh_token: `renews-${token}`,
  token_type: 'bearer',
  expires_in: secondsLeft,
  expires_at: Math.round(Date.now() / 1000) + secondsLeft,
  user,
})

const store = (token: string, secondsLeft: number) =>
  storage.setItem(STORAGE_KEY, JSON.stringify(session(token, secondsLeft)))

const storeUser = () => storage.setItem('tv_admin_session_v1', JSON.stringify({ userId: user.id, authSource: 'api' }))

const isSignedIn = () => storage.getItem(STORAGE_KEY) !== null

async function openTab() {
  vi.resetModules()
  return import('./hostedSession.ts')
}

const refusal = (status: number, code: string) => () => Response.json({ code: status, error_code: code }, { status })

test('calls that are refused together, or soon after one another, renew the session once', async () => {
  store('old', 3600)
  const tab = await openTab()
  expect(await tab.getSupabaseAccessToken()).toBe('old')
  const outcomes = await Promise.all([1, 2, 3].map(() => tab.tryRefreshSupabaseSession('old')))
  expect(new Set(outcomes.map(({ kind }) => kind))).toEqual(new Set(['refreshed']))
  expect(await tab.tryRefreshSupabaseSession('old')).toEqual({ kind: 'refreshed' })
  expect(await (await openTab()).tryRefreshSupabaseSession('old')).toEqual({ kind: 'refreshed' })
  expect(refreshes).toEqual(['renews-old'])
  expect(await tab.getSupabaseAccessToken()).toBe('token-1')
})

test.each([
  ['a rate limit', refusal(429, 'refresh_token_not_found'), 'transient', true],
  ['an odd answer', refusal(403, 'surprise'), 'transient', true],
  ['a proxy that wants a login', () => Response.json({ status: 'login required' }), 'transient', true],
  ['a broken connection', () => Promise.reject(new TypeError('Failed to fetch')), 'transient', true],
  ['a used-up token', refusal(400, 'refresh_token_already_used'), 'invalid', false],
  ['a session that was ended elsewhere', refusal(400, 'session_not_found'), 'invalid', false],
])('%s ends an expired session only when it must', async (_, answer, kind, staysSignedIn) => {
  vi.useFakeTimers()
  vi.spyOn(console, 'error').mockImplementation(() => undefined)
  store('old', -10)
  answerRefresh = answer
  const { loadHostedClient, tryRefreshSupabaseSession } = await openTab()
  // Load this first, because fake timers do not wait for imports.
  await loadHostedClient()
  const outcome = tryRefreshSupabaseSession()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await outcome).toEqual({ kind })
  // A call right after the failure gets the same outcome at once, without waiting for the service.
  if (staysSignedIn) expect(await tryRefreshSupabaseSession()).toEqual({ kind })
  await vi.advanceTimersByTimeAsync(30_000)
  expect(isSignedIn()).toBe(staysSignedIn)
  vi.useRealTimers()

  // After a temporary failure, the next refresh works as soon as the service does.
  answerRefresh = () => Response.json(session('back', 3600))
  expect(await tryRefreshSupabaseSession()).toEqual({ kind: staysSignedIn ? 'refreshed' : 'unavailable' })
})

test('nothing is asked of the service without a session or a network', async () => {
  const tab = await openTab()
  expect(await tab.tryRefreshSupabaseSession()).toEqual({ kind: 'unavailable' })
  expect(await tab.getSupabaseAccessToken()).toBeNull()
  store('old', 30)
  device.onLine = false
  expect(await tab.tryRefreshSupabaseSession()).toEqual({ kind: 'transient' })
  expect(await tab.getSupabaseAccessToken()).toBe('old')
  expect(refreshes).toEqual([])
})

test('a token near its end is renewed before it is used', async () => {
  store('old', 30)
  expect(await (await openTab()).getSupabaseAccessToken()).toBe('token-1')
  expect(refreshes).toEqual(['renews-old'])
})

test('a device whose clock is hours ahead does not renew its session more often, and knows the right time', async () => {
  const hoursAgo = -5 * 3600
  store('old', hoursAgo)
  answerRefresh = () => Response.json({ ...session('new', hoursAgo), expires_in: 3600 })
  const tab = await openTab()
  for (let call = 0; call < 3; call++) expect(await tab.getSupabaseAccessToken()).toBe('new')
  expect(refreshes).toEqual(['renews-old'])
  const { clockError } = await import('../timing/clock.ts')
  expect(Math.round(clockError() / 3_600_000)).toBe(6)
})

test('a computer that sleeps while its session is renewed does not take its clock for wrong', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  store('old', 30)
  answerRefresh = () => {
    const answer = Response.json(session('new', 3600))
    vi.setSystemTime(Date.now() + 10 * 3_600_000)
    return answer
  }
  expect(await (await openTab()).tryRefreshSupabaseSession()).toEqual({ kind: 'refreshed' })
  const { clockError } = await import('../timing/clock.ts')
  expect(clockError()).toBe(0)
  vi.useRealTimers()
})

test('after another tab has signed somebody else in, no call goes out with the old token', async () => {
  store('asha', 3600)
  const tab = await openTab()
  expect(await tab.getSupabaseAccessToken()).toBe('asha')
  store('ravi', 3600)
  expect(await tab.getSupabaseAccessToken()).toBe('ravi')
})

test.each([
  ['whose token has expired', () => store('own', -10), 'token-1'],
  ['whose session another tab has ended', storeUser, null],
])('a link with another user’s session does not replace a user %s', async (_, leave, token) => {
  leave()
  const hash = '#access_token=stranger&refresh_token=stranger&expires_in=3600&token_type=bearer'
  const location = { origin: 'https://school.test', href: `https://school.test/${hash}`, hash }
  vi.stubGlobal('location', location)
  vi.stubGlobal('window', Object.assign(new EventTarget(), { location }))
  vi.stubGlobal('document', new EventTarget())
  const answerOthers = fetch
  vi.stubGlobal('fetch', (url: string, init: RequestInit) =>
    url.endsWith('/user') ? Promise.resolve(Response.json(user)) : answerOthers(url, init),
  )
  vi.spyOn(console, 'warn').mockImplementation(() => undefined)
  expect(await (await openTab()).getSupabaseAccessToken()).toBe(token)
})

test('a call waits for a session that is still being stored', async () => {
  storage.setItem(STORAGE_KEY, JSON.stringify({ refresh_token: 'renews-late' }))
  setTimeout(() => store('late', 3600), 100)
  expect(await (await openTab()).getSupabaseAccessToken()).toBe('late')
  expect(refreshes).toEqual([])
})

test.each([
  [{ status: 429, code: 'refresh_token_not_found' }, 'transient'],
  [{ status: 400, code: 'INVALID_GRANT' }, 'invalid'],
  [{ name: 'TimeoutError', code: 'invalid_grant' }, 'transient'],
  [{ name: 'AuthSessionMissingError', status: 400, message: 'Auth session missing!' }, 'invalid'],
  ['Network trouble: session not found', 'transient'],
  ['Session expired', 'invalid'],
  [{ status: 400, message: 'No idea' }, 'unknown'],
  [null, 'unknown'],
])('the failure %j is %s', (failure, verdict) => {
  expect(classifySupabaseRefreshFailure(failure)).toBe(verdict)
})
