/*
 * Checks that changes of one record reach the service in order and that an older value does not
 * overwrite a newer one. The tests write through `tab.api` while the browser is offline or
 * `answers` holds failures, then let fake time run. The stubbed `fetch` plays the service: it
 * takes the next entry of `answers` first, and once that list is empty it records requests in
 * `arrived` and applies patches to `student`. The tests compare these, and what still waits in the
 * tab, with the expected result.
 */
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest'
import { openFakeBrowser } from '../testing/fakeBrowser.ts'
import { openTab, signIn } from '../testing/officeTab.ts'

/**
 * The UUID matters: `recordOf` cuts a path after its first UUID, so `${STUDENT}/notes` and
 * `STUDENT` count as the same record.
 */
const STUDENT = '/api/v1/students/4ac7fd89-51a0-48ab-8c38-8288ee503207'

let browser: ReturnType<typeof openFakeBrowser>
/** The student as the service has it. */
let student: Record<string, unknown>
/** The writes that reached the service, such as "PATCH {…}". */
let arrived: string[]
/** How the service answers the next requests; later ones succeed. */
let answers: (() => Response | Promise<Response>)[]

/**
 * A function, so that each request gets a new Response, whose body can be read only once.
 */
const refusal = (status: number) => () => Response.json({ error: { message: `Refused: ${status}` } }, { status })
const noAnswer = () => new Promise<Response>(() => {})
const noConnection = () => Promise.reject(new TypeError('Failed to fetch'))

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-06-05T09:30:00Z') })
  browser = openFakeBrowser()
  signIn(browser)
  vi.stubGlobal('location', { origin: 'http://school.test' })
  // A request that uses up an entry of `answers` leaves no trace in `arrived` or `student`. With
  // `[refusal(500)]`, the first patch gets the 500 and `arrived` stays empty; the second is
  // recorded and applied.
  vi.stubGlobal('fetch', async (input: string, { method = 'GET', body, signal }: RequestInit) => {
    // Answered before `answers` is touched, so that a request to `/auth/` neither uses up a
    // planned failure nor shows up in `arrived`.
    if (String(input).includes('/auth/')) return Response.json({ error_code: 'session_expired' }, { status: 400 })
    const answer = answers.shift()
    // Rejects with the signal's reason, as the real `fetch` does. Without it, a request that meets
    // `noAnswer` would hang even after its caller gave up.
    const aborted = new Promise<never>((_, reject) => {
      signal?.addEventListener('abort', () => reject(signal.reason as Error))
    })
    if (answer) return Promise.race([answer(), aborted])
    arrived.push(`${method} ${body as string}`)
    if (method === 'PATCH') Object.assign(student, JSON.parse(body as string))
    return Response.json({ data: { ...student } })
  })
  student = { house: 'First' }
  arrived = []
  answers = []
})

// The next test file must not share the modules loaded here.
afterAll(() => void vi.resetModules())
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const settle = () => vi.advanceTimersByTimeAsync(20_000)

/** The answer, or the error message that the user sees. */
async function outcome(call: Promise<unknown>) {
  // The handler is attached before time moves on. Otherwise a call that fails during `settle()`
  // would be an unhandled rejection.
  const answer = call.catch((error: Error) => error.message)
  await settle()
  return answer
}

const SAVED_OFFLINE = 'Saved offline — will sync when you are back online'

// If the later change is done while the earlier one still waits, `remainderAfter` takes `house`
// out of `{ house: 'Earlier', phone: '1' }` and leaves `{ phone: '1' }`, so a retry adds the phone
// without touching the house.
test.each<[string, (typeof answers)[number][]]>([
  ['an error', [refusal(500)]],
  ['a conflict', [refusal(409)]],
  ['too many requests', [refusal(429)]],
  ['a gateway that gave up', [refusal(504)]],
  ['an ended session', [refusal(401)]],
  ['a time-out', [noAnswer]],
  ['a broken line', [noConnection]],
])('after %s, "Retry" does not bring an older value back', async (_, failures) => {
  const tab = await openTab()
  browser.setOnline(false)
  expect(await outcome(tab.api.patch(STUDENT, { house: 'Earlier', phone: '1' }))).toBe(SAVED_OFFLINE)
  expect(await outcome(tab.api.patch(STUDENT, { house: 'Later' }))).toBe(SAVED_OFFLINE)
  answers = failures
  browser.setOnline(true)
  await settle()
  // The 401 case ends the session, and a write is sent only while its user is signed in.
  signIn(browser)
  // Not awaited, because the retry may need timers, and these advance only in `settle()`.
  void tab.retryFailedOfflineWrites('admin')
  await settle()
  expect(student).toEqual({ house: 'Later', phone: '1' })
  expect(tab.waiting()).toEqual([])
})

test('a change that was being sent when its tab closed does not undo a later one', async () => {
  const closing = await openTab()
  browser.setOnline(false)
  await outcome(closing.api.patch(STUDENT, { house: 'Earlier' }))
  answers = [noAnswer]
  browser.setOnline(true)
  // Enough time to send the request, but too short for it to be given up, so the tab closes in
  // between.
  await vi.advanceTimersByTimeAsync(100)
  browser.closeTabs()

  const tab = await openTab()
  await vi.advanceTimersByTimeAsync(100)
  expect(tab.waiting()).toEqual([['PATCH', { house: 'Earlier' }, 'failed']])
  expect(await outcome(tab.api.patch(STUDENT, { house: 'Later' }))).toEqual({ house: 'Later' })
  void tab.retryFailedOfflineWrites('admin')
  await settle()
  expect(student).toEqual({ house: 'Later' })
  expect(tab.waiting()).toEqual([])
})

test('200 changes of one field survive a service that is down', async () => {
  const tab = await openTab()
  browser.setOnline(false)
  for (let count = 1; count <= 200; count++) void tab.api.patch(STUDENT, { house: `House ${count}` }).catch(() => {})
  await settle()
  answers = Array.from({ length: 20 }, () => refusal(503))
  browser.setOnline(true)
  await settle()
  // Drops the refusals that were not used, so that the retry meets a working service.
  answers = []
  void tab.retryFailedOfflineWrites('admin')
  await settle()
  expect(student).toEqual({ house: 'House 200' })
  expect(tab.waiting()).toEqual([])
})

test('a save replaces an earlier one that got no answer', async () => {
  const tab = await openTab()
  // One for the save itself and one for the automatic retry of the queued change.
  answers = [noAnswer, noAnswer]
  expect(await outcome(tab.api.patch(STUDENT, { house: 'Earlier', phone: '1' }))).toBe(SAVED_OFFLINE)
  tab.setOfflineAutoSync(false)
  await settle()
  expect(await outcome(tab.api.patch(STUDENT, { house: 'Later' }))).toEqual({ house: 'Later' })
  expect(tab.waiting()).toEqual([['PATCH', { phone: '1' }, 'failed']])
  void tab.retryFailedOfflineWrites('admin')
  await settle()
  expect(student).toEqual({ house: 'Later', phone: '1' })
})

test('a refused save leaves the earlier waiting change as it was', async () => {
  const tab = await openTab()
  answers = [noAnswer, noAnswer]
  await outcome(tab.api.patch(STUDENT, { house: 'Earlier' }))
  tab.setOfflineAutoSync(false)
  await settle()
  // A refused change is not done, so it must not take `house` away from the earlier one.
  answers = [refusal(422)]
  expect(await outcome(tab.api.patch(STUDENT, { house: 'Wrong' }))).toBe('Refused: 422')
  expect(tab.waiting()).toEqual([['PATCH', { house: 'Earlier' }, 'failed']])
})

test('a save made online goes out after what still waits, and gets its own answer', async () => {
  const [tab, otherTab] = [await openTab(), await openTab()]
  tab.setOfflineAutoSync(false)
  browser.setOnline(false)
  await outcome(otherTab.api.patch(STUDENT, { house: 'Earlier' }))
  browser.setOnline(true)
  expect(await outcome(tab.api.patch(STUDENT, { house: 'Later' }))).toEqual({ house: 'Later' })
  expect(arrived).toEqual(['PATCH {"house":"Earlier"}', 'PATCH {"house":"Later"}'])
  expect(tab.waiting()).toEqual([])
})

test('two saves in flight at once keep their order, other records do not wait', async () => {
  const [tab, otherTab] = [await openTab(), await openTab()]
  let answerFirst: (response: Response) => void = () => {}
  answers = [() => new Promise((resolve) => (answerFirst = resolve))]
  const first = tab.api.patch(STUDENT, { house: 'Earlier' })
  // Lets the first request reach the service before the second save starts.
  await vi.advanceTimersByTimeAsync(1)
  const second = otherTab.api.patch(STUDENT, { house: 'Later' })
  // A create without a UUID or `record` has no record to wait for. It is awaited without advancing
  // the timers, while the first patch is still open and the second is held back.
  expect(await tab.api.post('/api/v1/students', { first_name: 'Asha' })).toBeDefined()
  expect(arrived).toEqual(['POST {"first_name":"Asha"}'])
  answerFirst(Response.json({ data: 'done' }))
  expect(await first).toBe('done')
  await second
  expect(student.house).toBe('Later')
})

test('marks that are sent in parts all arrive, and before they are submitted', async () => {
  // Keeps the UUID, so the sheet and its `/submit` path are one record. Lists of objects count as
  // partial, so `remainderAfter` returns "first" for the two patches instead of dropping the
  // earlier one.
  const sheet = STUDENT.replace('students', 'marks/entries')
  const tab = await openTab()
  browser.setOnline(false)
  await outcome(tab.api.patch(sheet, { scores: [{ id: 'a', score: 5 }] }))
  await outcome(tab.api.patch(sheet, { scores: [{ id: 'b', score: 7 }] }))
  answers = [refusal(500), refusal(500)]
  browser.setOnline(true)
  await settle()
  expect(arrived).toEqual([])
  await outcome(tab.api.post(`${sheet}/submit`))
  expect(arrived).toEqual([
    'PATCH {"scores":[{"id":"a","score":5}]}',
    'PATCH {"scores":[{"id":"b","score":7}]}',
    'POST undefined',
  ])
})

test.each<[string, (typeof answers)[number]]>([
  ['got no answer', noAnswer],
  ['a gateway gave up on', refusal(504)],
])('a create that %s goes out again only when the user says so', async (_, answer) => {
  const tab = await openTab()
  answers = [answer]
  expect(await outcome(tab.api.post('/api/v1/fees/payments', { amount: 500 }))).toMatch('check whether it arrived')
  void tab.retryFailedOfflineWrites('admin')
  await settle()
  expect(arrived).toEqual([])
  const [payment] = tab.getOfflineSyncSnapshot('admin').items
  expect(payment).toMatchObject({ status: 'failed', mayHaveArrived: true })

  // Naming the single write is the user's decision; the general retry above left it alone, since
  // it could create a second payment.
  void tab.retryOfflineWrite(payment!.id)
  await settle()
  expect(arrived).toEqual(['POST {"amount":500}'])
  expect(tab.waiting()).toEqual([])
})

test('behind an earlier change that waits, an unqueued write fails and others are queued', async () => {
  const tab = await openTab()
  // The note is a POST below the student's path, so `remainderAfter` returns "first" and the patch
  // cannot overtake it.
  answers = [noAnswer]
  await outcome(tab.api.post(`${STUDENT}/notes`, { text: 'Moved' }))
  expect(await outcome(tab.unqueued.patch(STUDENT, { house: 'Later' }))).toMatch(
    'Not saved: an earlier change is still waiting',
  )
  expect(await outcome(tab.api.patch(STUDENT, { house: 'Later' }))).toMatch('will sync after an earlier change')
  expect(arrived).toEqual([])

  // The snapshot lists the newest write first, so the last item is the note that blocks the patch.
  tab.discardOfflineWrite(tab.getOfflineSyncSnapshot('admin').items.at(-1)!.id)
  await settle()
  expect(student.house).toBe('Later')
  expect(tab.getOfflineSyncSnapshot('admin')).toMatchObject({ phase: 'idle', failed: 0, pending: 0 })
})

test('a deletion removes the waiting changes of its record', async () => {
  const tab = await openTab()
  answers = [noAnswer, noAnswer]
  await outcome(tab.api.patch(STUDENT, { house: 'Earlier' }))
  await settle()
  await outcome(tab.api.delete(STUDENT))
  expect(arrived).toEqual(['DELETE undefined'])
  expect(tab.waiting()).toEqual([])
})

test('a correction replaces the create that waits, and a lost answer makes no second record', async () => {
  const tab = await openTab()
  // The same path and `record` make each save a new version of one create, while "register 9-A"
  // stays a separate write.
  const save = (absent: number) => tab.api.post('/api/v1/registers', { absent }, { record: 'register 10-A' })
  browser.setOnline(false)
  await outcome(tab.api.post('/api/v1/registers', { absent: 9 }, { record: 'register 9-A' }))
  await outcome(save(1))
  expect(await outcome(save(2))).toBe(SAVED_OFFLINE)
  expect(tab.waiting()).toEqual([
    ['POST', { absent: 2 }, 'pending'],
    ['POST', { absent: 9 }, 'pending'],
  ])

  tab.setOfflineAutoSync(false)
  browser.setOnline(true)
  answers = [noAnswer]
  expect(await outcome(save(3))).toMatch('will sync when you press "Sync now"')
  await outcome(save(4))
  await outcome(tab.retryFailedOfflineWrites('admin'))
  // The two registers do not hold each other up: 4 arrives before 9, although 9 was queued first.
  expect(arrived).toEqual(['POST {"absent":4}', 'POST {"absent":9}'])
  expect(tab.waiting()).toEqual([])
})
