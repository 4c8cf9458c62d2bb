/*
 * Runs the offline queue as a whole, from storing a write to flushing it and reporting the status,
 * with a fake browser and a fake service. Each `openTab` loads its own copy of the modules over
 * the same `browser`, and its handler notes the path in `arrived` before it asks `service` for the
 * outcome. Tests change the connection, the user or `service`, then advance the fake timers,
 * without which timed work does not move. They read the result from `arrived` and the snapshot.
 */
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest'
import { openFakeBrowser } from '../testing/fakeBrowser.ts'
import type { OfflineQueueItem } from './items.ts'

let browser: ReturnType<typeof openFakeBrowser>
/**
 * Holds every attempt, including those that `service` then refuses, so a write that is sent twice
 * appears twice.
 */
let arrived: string[]
/**
 * Returning accepts the write, throwing refuses it, and a promise that does not settle keeps it on
 * its way.
 */
let service: (path: string) => Promise<void> | void

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-06-05T09:30:00Z') })
  browser = openFakeBrowser()
  arrived = []
  service = () => undefined
  browser.signIn('asha')
})

// The next test file must not share the modules loaded here.
afterAll(() => void vi.resetModules())
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** One tab of the application; all tabs share the storage, the locks and the service. */
async function openTab() {
  // Makes the imports below load new modules, so that tabs share no variables in memory, only what
  // `browser` provides.
  vi.resetModules()
  const tab = {
    ...(await import('./queue.ts')),
    ...(await import('./flush.ts')),
    ...(await import('./deliver.ts')),
    ...(await import('./autoSync.ts')),
    ...(await import('./syncStatus.ts')),
  }
  tab.registerOfflineFlushHandler('admin', async ({ payload }: OfflineQueueItem) => {
    const { path } = payload as { path: string }
    arrived.push(path)
    await service(path)
  })
  tab.startOfflineAutoSync('admin')
  return {
    ...tab,
    // The POST names no `record`, so nothing marks a second sending as harmless. That is why an
    // interrupted write has to wait for the user in the tests below.
    write: (path: string) =>
      tab.enqueueOfflineWrite({
        op: 'create',
        module: 'Payments',
        label: `POST ${path}`,
        payload: { kind: 'admin-api', method: 'POST', path, body: null },
      }),
    // The newest write comes first, the reverse of the order of sending.
    waiting: () => tab.getOfflineSyncSnapshot('admin').items.map(({ payload, status }) => [payload.path, status]),
  }
}

const settle = () => vi.advanceTimersByTimeAsync(500)

test('writes made offline arrive once, oldest first, with two tabs open', async () => {
  browser.setOnline(false)
  const [first, second] = [await openTab(), await openTab()]
  for (const [tab, path] of [
    [first, '/1'],
    [second, '/2'],
    [first, '/3'],
  ] as const)
    tab.write(path)
  expect(first.getOfflineSyncSnapshot('admin')).toMatchObject({ online: false, pending: 3, failed: 0 })

  // At 20 ms a request, the three writes take about 60 ms, so the flushes of both tabs have time
  // to overlap. Each path must still arrive once.
  service = () => new Promise((resolve) => setTimeout(resolve, 20))
  browser.setOnline(true)
  await settle()
  expect(arrived).toEqual(['/1', '/2', '/3'])
  expect(second.waiting()).toEqual([])
  expect(first.getOfflineSyncSnapshot('admin')).toMatchObject({ phase: 'success', progressCurrent: 3, pending: 0 })
  await vi.advanceTimersByTimeAsync(3200)
  expect(first.getOfflineSyncSnapshot('admin')).toMatchObject({ phase: 'idle', lastMessage: null })
})

test('a clock that is set back does not change the order', async () => {
  browser.setOnline(false)
  const tab = await openTab()
  tab.write('/1')
  // Five and a half hours back, so "/2" gets an earlier `createdAt` than "/1". Sorting by that
  // time alone would send it first.
  vi.setSystemTime('2026-06-05T04:00:00Z')
  tab.write('/2')
  browser.setOnline(true)
  await settle()
  expect(arrived).toEqual(['/1', '/2'])
})

test('a write waits for the user who made it', async () => {
  browser.setOnline(false)
  const tab = await openTab()
  tab.write('/void')
  browser.signIn(null)
  browser.setOnline(true)
  await settle()
  // To another user the write is invisible: it is neither sent nor counted, and it stays stored
  // until its owner is back.
  browser.signIn('ravi')
  tab.resumeOfflineSync('admin')
  expect(await tab.retryFailedOfflineWrites('admin')).toMatchObject({ flushed: 0, remaining: 0 })
  expect(tab.countPendingOfflineWrites('admin')).toBe(0)
  expect(arrived).toEqual([])

  browser.signIn('asha')
  tab.resumeOfflineSync('admin')
  await settle()
  expect(arrived).toEqual(['/void'])
})

test('a write made during a flush is not lost, and follows by itself', async () => {
  const tab = await openTab()
  // Queues "/2" while "/1" is still being sent, after the flush has begun.
  service = (path) => {
    if (path === '/1') tab.write('/2')
  }
  tab.write('/1')
  await settle()
  expect(tab.waiting()).toEqual([['/2', 'pending']])
  await vi.advanceTimersByTimeAsync(1000)
  expect(arrived).toEqual(['/1', '/2'])
  expect(tab.waiting()).toEqual([])
})

test('a refused write keeps its reason and waits for the user, the others go on', async () => {
  browser.setOnline(false)
  const tab = await openTab()
  for (const path of ['/1', '/2', '/3']) tab.write(path)
  service = (path) => {
    if (path === '/2') throw new Error(' Receipt number taken ')
  }
  browser.setOnline(true)
  await settle()
  expect(tab.getOfflineSyncSnapshot('admin')).toMatchObject({
    phase: 'error',
    lastMessage: '1 change(s) failed. Tap Retry to try again.',
    items: [{ status: 'failed', attempts: 1, lastError: 'Receipt number taken' }],
  })
  // A plain flush leaves the failed write alone, so `arrived` stays at three; only the retry below
  // sends it again.
  expect(await tab.flushOfflineQueue('admin')).toMatchObject({ flushed: 0, failed: 1, remaining: 1 })
  expect(arrived).toHaveLength(3)

  service = () => undefined
  expect(await tab.retryFailedOfflineWrites('admin')).toMatchObject({ flushed: 1, failed: 0, remaining: 0 })
})

test.each([
  ['the network goes', () => browser.setOnline(false)],
  [
    'the session ends',
    async () => {
      // Imported here and not at the top, because `openTab` resets the modules. A class from an
      // earlier load would be a different one, and an `instanceof` check against it would fail.
      const { ApiClientError } = await import('../api/error.ts')
      throw new ApiClientError({ status: 401, code: 'UNAUTHENTICATED', message: 'Authentication required' })
    },
  ],
  [
    'the service falls silent',
    async () => {
      const { networkError } = await import('../api/error.ts')
      throw networkError('Network request failed')
    },
  ],
])('when %s during a flush, the rest keeps waiting instead of failing', async (_, happen) => {
  browser.setOnline(false)
  const tab = await openTab()
  for (const path of ['/1', '/2', '/3']) tab.write(path)
  service = happen
  browser.setOnline(true)
  await settle()
  expect(arrived).toEqual(['/1'])
  // Only the two later writes are compared, as the fate of "/1" differs: it is accepted when the
  // network goes, but its request throws in the other cases.
  expect(tab.waiting().slice(0, 2)).toEqual([
    ['/3', 'pending'],
    ['/2', 'pending'],
  ])
})

test('a write that was on its way when its page closed is sent again only when the user says so', async () => {
  service = () => new Promise(() => undefined)
  ;(await openTab()).write('/payment')
  await settle()
  browser.closeTabs()

  const nextPage = await openTab()
  await settle()
  expect(nextPage.getOfflineSyncSnapshot('admin')).toMatchObject({
    pending: 0,
    items: [{ status: 'failed', mayHaveArrived: true, lastError: 'Interrupted because the page was closed' }],
  })
  expect(arrived).toHaveLength(1)
  service = () => undefined
  // The general retry skips a write that may have arrived, so the count stays at one. Only the
  // retry by id below sends it a second time.
  await nextPage.retryFailedOfflineWrites('admin')
  expect(arrived).toHaveLength(1)
  await nextPage.retryOfflineWrite(nextPage.getOfflineSyncSnapshot('admin').items[0]!.id)
  expect(arrived).toEqual(['/payment', '/payment'])
})

test('a retry does not resend what another tab was sending when it was closed', async () => {
  const [closing, staying] = [await openTab(), await openTab()]
  service = () => new Promise(() => undefined)
  closing.write('/payment')
  await settle()
  browser.closeTabs()

  // The service would accept the write now, so it is the queue that must keep the retry from
  // sending "/payment" twice.
  service = () => undefined
  await staying.retryFailedOfflineWrites('admin')
  expect(arrived).toEqual(['/payment'])
  expect(staying.waiting()).toEqual([['/payment', 'failed']])
})

test('a change that cannot be stored is reported, and earlier changes stay', async () => {
  browser.setOnline(false)
  const tab = await openTab()
  tab.write('/1')
  // Leaves room for 100 more, which is too little for another write, so storing it fails.
  browser.storage.capacity = browser.storage.size + 100
  expect(() => tab.write('/2')).toThrow('This change was not saved')
  browser.storage.capacity = Number.POSITIVE_INFINITY
  // Fills the queue to exactly 500 with the "/1" from above; "/501" is then refused because of the
  // limit, not for lack of room.
  for (let count = 2; count <= 500; count++) tab.write(`/${count}`)
  expect(() => tab.write('/501')).toThrow('This change was not saved: 500 changes are already waiting')
  expect(tab.waiting()).toHaveLength(500)
  expect(tab.waiting().at(-1)).toEqual(['/1', 'pending'])

  browser.setOnline(true)
  await vi.advanceTimersByTimeAsync(5000)
  expect(arrived).toHaveLength(500)
  expect(arrived.slice(0, 3)).toEqual(['/1', '/2', '/3'])
})

test('a refusal is shown even when storage has no room for its reason', async () => {
  const tab = await openTab()
  service = () => {
    // Takes away the free room while the write is being sent, so the reason for the refusal no
    // longer fits.
    browser.storage.capacity = browser.storage.size
    throw new Error('Receipt number taken')
  }
  tab.write('/payment')
  await settle()
  expect(tab.getOfflineSyncSnapshot('admin')).toMatchObject({ phase: 'error', pending: 0, failed: 1 })
})

// The first two lists cannot be read as items and give none. In the third, `null` is dropped, "a"
// counts as failed because it has a `lastError`, and the `attempts` of "b" become 0 because "many"
// is not a number.
test.each([
  ['{bad', []],
  ['{"items":{}}', []],
  [
    '{"items":[null,{"id":"a","version":1,"payload":{},"lastError":"x"},{"id":"b","version":1,"payload":{},"attempts":"many"}]}',
    [
      { id: 'a', lastError: 'x', status: 'failed', attempts: 0 },
      { id: 'b', status: 'pending', attempts: 0 },
    ],
  ],
])('only the valid items of the stored list %s are read', async (stored, items) => {
  // Offline, so that nothing is sent before the items are read.
  browser.setOnline(false)
  browser.storage.setItem('tavrin.offline-sync-queue.v1', stored)
  expect((await openTab()).getOfflineSyncSnapshot('admin').items).toMatchObject(items)
})

test('a change of another version is never sent as it stands: the user decides, or it is translated', async () => {
  const tab = await openTab()
  // Writes to storage directly, since `enqueueOfflineWrite` would not produce another version.
  // `JSON.stringify` leaves out an undefined `version`, so "/older" is stored without one.
  const store = (path: string, version?: number) => {
    const item = { id: path, version, createdAt: path, payload: { kind: 'admin-api', method: 'PUT', path } }
    browser.storage.setItem(`tavrin.offline-write.v1.${path}`, JSON.stringify(item))
  }
  store('/older')
  store('/newer', 99)
  // None of the three ways to start sending may let either change through.
  await tab.retryFailedOfflineWrites('admin')
  await tab.retryOfflineWrite('/older')
  tab.resumeOfflineSync('admin')
  await settle()
  expect(arrived).toEqual([])
  expect(tab.getOfflineSyncSnapshot('admin').items).toMatchObject([
    { status: 'failed', lastError: expect.stringContaining('Enter it again') },
    { status: 'failed', lastError: expect.stringContaining('Reload') },
  ])
  tab.discardOfflineWrite('/older')
  expect(tab.waiting()).toEqual([['/newer', 'failed']])

  // No tab was opened since, so this import returns the module that the tab itself uses, and the
  // new entry takes effect there. Entry 0 handles changes without a version: "/other" goes out as
  // "/translated".
  const { TRANSLATIONS } = await import('./storedFormat.ts')
  TRANSLATIONS[0] = (item) => ({ ...item, payload: { ...item.payload, path: '/translated' } })
  store('/other')
  await tab.flushOfflineQueue('admin')
  expect(arrived).toEqual(['/translated'])
})

// `isAdminApiPayload` rejects all three: the first two are not objects, and the last has no
// `path`.
test.each([null, 'text', { kind: 'admin-api', method: 'PUT' }])(
  'a waiting change with the damaged content %j is reported, and the others are sent',
  async (payload) => {
    browser.setOnline(false)
    const tab = await openTab()
    const damaged = { id: 'damaged', version: 1, createdAt: '', payload }
    browser.storage.setItem('tavrin.offline-write.v1.damaged', JSON.stringify(damaged))
    tab.write('/1')
    browser.setOnline(true)
    await settle()
    expect(arrived).toEqual(['/1'])
    expect(tab.getOfflineSyncSnapshot('admin').items).toMatchObject([{ id: 'damaged', status: 'failed' }])
  },
)

test('without automatic sync, writes wait for "Sync now"', async () => {
  const tab = await openTab()
  tab.setOfflineAutoSync(false)
  tab.write('/1')
  // Coming online would normally start a flush; here only the explicit call below does.
  browser.setOnline(true)
  await settle()
  expect(arrived).toEqual([])
  expect(await tab.flushOfflineQueue('admin')).toMatchObject({ flushed: 1 })
})
