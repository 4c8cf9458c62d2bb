import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Completion } from '../api/write.ts'
import { openFakeBrowser } from '../testing/fakeBrowser.ts'
import { openTab, signIn } from '../testing/officeTab.ts'
import type { Completions } from './replay.ts'

interface Payment {
  id: string
  amount: number
}

let browser: ReturnType<typeof openFakeBrowser>
let payments: Payment[]
/** How the service treats the next writes; later ones succeed. */
let fates: ('lost answer' | 'no line' | 'busy' | 'never answered' | 'refused')[]
let hasLine: boolean

const noAnswer = () => Promise.reject<Response>(new TypeError('Failed to fetch'))

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-06-05T09:30:00Z') })
  browser = openFakeBrowser()
  signIn(browser)
  payments = [{ id: 'earlier', amount: 500 }]
  fates = []
  hasLine = true
  vi.stubGlobal('location', { origin: 'http://school.test' })
  vi.stubGlobal('fetch', async (_: string, { method, body }: RequestInit) => {
    if (!hasLine) return noAnswer()
    if (method === 'GET') return Response.json({ data: payments })
    const fate = fates.shift()
    if (fate === 'no line') return noAnswer()
    if (fate === 'busy') return Response.json({ error: { message: 'Busy' } }, { status: 503 })
    if (fate === 'refused') return Response.json({ error: { message: 'No such student' } }, { status: 409 })
    const { amount } = JSON.parse(body as string) as Payment
    payments.push({ id: `payment ${payments.length}`, amount })
    if (fate === 'lost answer') return noAnswer()
    return fate === 'never answered' ? new Promise(() => {}) : Response.json({ data: payments.at(-1) })
  })
})
afterAll(() => void vi.resetModules())
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

type Tab = Awaited<ReturnType<typeof openTab>>

const pay = ({ api }: Tab, amount: number) =>
  api
    .post<Payment>('/api/v1/payments', { amount }, { recognise: { in: '/api/v1/payments', like: { amount } } })
    .catch((error: Error) => error.message)
const minute = () => vi.advanceTimersByTimeAsync(60_000)
const amounts = () => payments.map(({ amount }) => amount)

test('a payment made offline is recorded once, even when its answer gets lost', async () => {
  const tab = await openTab()
  browser.setOnline(false)
  expect(await pay(tab, 500)).toMatch('Saved offline')
  fates = ['no line', 'lost answer']
  browser.setOnline(true)
  await minute()
  expect(amounts()).toEqual([500, 500])
  expect(tab.waiting()).toEqual([])
})

test('a payment that was being sent when its page closed is found at the next start', async () => {
  const closing = await openTab()
  browser.setOnline(false)
  await pay(closing, 500)
  fates = ['never answered']
  browser.setOnline(true)
  await vi.advanceTimersByTimeAsync(100)
  expect(amounts()).toEqual([500, 500])
  browser.closeTabs()

  const tab = await openTab()
  await minute()
  expect(amounts()).toEqual([500, 500])
  expect(tab.waiting()).toEqual([])
})

test('when the browser wrongly reports a connection, changes are sent once there is one, also after a reload', async () => {
  let tab = await openTab()
  hasLine = false
  const payment = pay(tab, 900)
  await vi.advanceTimersByTimeAsync(100)
  expect(await payment).toMatch('Saved offline')
  await minute()
  expect(tab.getOfflineSyncSnapshot('admin')).toMatchObject({ items: [{ triesAgain: true }] })
  vi.clearAllTimers()
  tab = await openTab()
  hasLine = true
  await minute()
  expect(amounts()).toEqual([500, 900])
})

test('a write that is refused after a lost connection is not retried for ever', async () => {
  const tab = await openTab()
  browser.setOnline(false)
  await pay(tab, 900)
  fates = ['no line', 'refused']
  browser.setOnline(true)
  await minute()
  await minute()
  const [refused] = tab.getOfflineSyncSnapshot('admin').items
  expect(refused).toMatchObject({ status: 'failed', lastError: 'No such student' })
  expect([refused?.attempt, refused?.triesAgain]).toEqual([undefined, undefined])
  expect(amounts()).toEqual([500])
})

test('a write that a busy service turns away is sent after the others', async () => {
  const tab = await openTab()
  browser.setOnline(false)
  for (const amount of [1, 2, 3]) await pay(tab, amount)
  fates = ['busy', 'busy', 'busy']
  browser.setOnline(true)
  await vi.advanceTimersByTimeAsync(3000)
  expect(amounts()).toEqual([500, 2, 3])
  await minute()
  expect(amounts()).toEqual([500, 2, 3, 1])
})

test('changes whose code cannot be loaded wait for it, and let the others pass', async () => {
  const tab = await openTab()
  const { flushAdminApiQueueItem } = await import('./replay.ts')
  let isGone = true
  const withWholeRole: Completion = async ({ body }) => body
  const load = () => (isGone ? Promise.reject(new TypeError('Failed to fetch')) : Promise.resolve(withWholeRole))
  tab.registerOfflineFlushHandler('admin', (item) =>
    flushAdminApiQueueItem(item, { withWholeRole: load } as unknown as Completions),
  )
  browser.setOnline(false)
  for (const amount of [1, 2]) {
    await tab.api.put(`/api/v1/payments/${amount}`, { amount }, { complete: { withWholeRole } }).catch(() => {})
  }
  await pay(tab, 3)
  browser.setOnline(true)
  await minute()
  expect(amounts()).toEqual([500, 3])

  isGone = false
  await minute()
  expect(amounts()).toEqual([500, 3, 1, 2])
  expect(tab.waiting()).toEqual([])
})

test('a restore whose answer was lost counts as done when the bin no longer has the entry', async () => {
  const tab = await openTab()
  const answers = [noAnswer, () => Response.json({ error: { message: 'No such entry' } }, { status: 404 })]
  vi.stubGlobal('fetch', async () => answers.shift()!())
  void tab.api.post('/api/v1/recycle/items/7/restore', undefined, { expectedFields: null }).catch(() => {})
  await minute()
  expect(answers).toEqual([])
  expect(tab.waiting()).toEqual([])
})
