/*
 * Checks what becomes of changes that cannot be sent at once: they wait on the device, show in the
 * list, go out later in order, and stay with the user if refused. A typical test creates a parent
 * with `newParent`, cuts the network, changes the parent with `act` or `actOffline`, restores the
 * network and compares the outcome with the service. The list shows a change before it is sent, so
 * `changes` and `read` ask the service itself. The page often starts at an image, where the user
 * is signed in but the application is not yet running.
 */
import { type BrowserContext, expect, type Page } from '@playwright/test'
import { signIn } from '../scripts/sign-in.mjs'
import { changesSent, keepFilesOnDevice, serviceOf, signOut, test } from './support.ts'

/** The key under which earlier versions of the application stored waiting writes. */
const EARLIER_QUEUE = 'tavrin.offline-sync-queue.v1'

/** Creates a parent. `changes` returns the writes that the service has received for it. */
async function newParent(page: Page, name: string) {
  // The address returned below searches the list for this number, so that a status found in the
  // rows is that of the new parent.
  const phone = '9800000001'
  const { create, get } = await serviceOf(page)
  const id = await create('/parents', {
    name,
    phone,
    email: null,
    address: null,
    legacy_code: null,
    user_profile_id: null,
  })
  const path = `/api/v1/parents/${id}`
  return {
    id,
    path,
    address: `/parents?q=${phone}`,
    // `read` gives the state the service holds now, `changes` the writes that led to it. The path
    // must match exactly, which leaves out writes for other parents and the POST to `/parents`
    // that created this one.
    read: () => get(`/parents/${id}`),
    changes: async () => (await changesSent(page)).filter((change) => change.path === path),
  }
}

async function act(page: Page, action: string) {
  await page.getByRole('button', { name: 'Parent actions' }).click()
  await page.getByRole('menuitem', { name: action }).click()
}

/** Changes a parent offline. `status` is what the row shows once the change is stored on the device. */
async function actOffline(page: Page, action: string, status: string) {
  await act(page, action)
  // Messages of earlier changes may still be on show, so only the last one is looked at.
  await expect(page.getByText('Saved offline — will sync when you are back online').last()).toBeVisible()
  // The message may still be that of an earlier change.
  await expect(page.getByRole('row').getByText(status)).toBeVisible()
}

/** Waits until no tab is sending changes, or waits for its turn to. */
const untilNoneSends = (tab: Page) =>
  expect
    .poll(() =>
      tab.evaluate(async () => {
        // Locks are shared by all tabs of the same origin, so asking one tab covers the others.
        // `held` lists the locks in use and `pending` those being waited for. Every lock counts
        // here, and a failure shows the names that remain.
        const { held = [], pending = [] } = await navigator.locks.query()
        return [...held, ...pending].map(({ name }) => name)
      }),
    )
    .toEqual([])

const pendingBodies = (changes: { body: object }[]) => changes.map(({ body }) => body)

test('changes made offline in two tabs arrive once and in order, also after a reload', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/logo.svg')
  // The clock belongs to the whole context and is installed before the application loads, so tabs
  // opened later have it as well, and their timers can be moved forward at the end.
  await page.context().clock.install()
  const parent = await newParent(page, 'Oviya Raman')
  const otherTab = await page.context().newPage()
  for (const tab of [page, otherTab]) {
    await tab.goto(parent.address)
    await expect(tab.getByText('Oviya Raman')).toBeVisible()
  }

  // The reload and the late tab further down happen without a network, so the application's files
  // have to be available on the device by then.
  await keepFilesOnDevice(page.context())
  await page.context().setOffline(true)
  await actOffline(page, 'Hold', 'Hold')
  // The changes alternate between the tabs, so the right order cannot come from either tab alone.
  // The row shows "Pending invite" for the state that is sent as `active`.
  await actOffline(otherTab, 'Reactivate', 'Pending invite')
  await actOffline(page, 'Hold', 'Hold')
  await page.reload()
  await expect(page.getByText("You're offline.")).toBeVisible()
  await act(page, 'Suspend')
  await expect(page.getByRole('row').getByText('Suspended')).toBeVisible()
  // This tab opens after the last change and without a network, so it can know the status only
  // from what the others have stored.
  const lateTab = await page.context().newPage()
  await lateTab.goto(parent.address)
  await expect(lateTab.getByRole('row').getByText('Suspended')).toBeVisible()
  // Nothing may have arrived yet. The four writes counted next are therefore all sent after the
  // network is back.
  expect(await parent.changes()).toEqual([])

  await page.context().setOffline(false)
  await expect.poll(async () => (await parent.changes()).length).toBe(4)
  for (const tab of [page, otherTab, lateTab]) {
    await expect(tab.getByRole('row').getByText('Suspended')).toBeVisible()
  }
  const stored = () => page.evaluate(() => Object.keys(localStorage))
  // A waiting write has its own key with this prefix. All these keys must go once the service has
  // the changes, or a later start would find them again.
  await expect.poll(stored).not.toContainEqual(expect.stringMatching(/^tavrin\.offline-write\./))
  // Each tab has had its turn to send, also the later one that it may have planned, so nothing is sent twice.
  for (const tab of [page, otherTab, lateTab]) {
    await untilNoneSends(tab)
    // A minute passes at once, so a timer planned within it fires now. The waits before and after
    // make sure that no tab is in the middle of sending when the writes are counted.
    await tab.clock.fastForward(60_000)
    await untilNoneSends(tab)
  }
  expect(pendingBodies(await parent.changes())).toEqual(
    ['hold', 'active', 'hold', 'suspended'].map((access_status) => ({ access_status })),
  )
})

test('a change made offline waits for its own user', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/logo.svg')
  const parent = await newParent(page, 'Prabha Soman')
  const context = page.context()
  const authors: string[] = []
  page.on('request', (request) => {
    if (request.method() !== 'PATCH') return
    // The token consists of parts separated by dots, and the second one holds the claims as
    // encoded JSON. Its `sub` names the user on whose behalf the change is sent, whoever is
    // looking at the page.
    const [, claims = ''] = request.headers().authorization?.split('.') ?? []
    authors.push(JSON.parse(atob(claims)).sub)
  })

  await page.goto(parent.address)
  await expect(page.getByText('Prabha Soman')).toBeVisible()
  const userId = () => page.evaluate(() => JSON.parse(localStorage.tv_admin_session_v1).userId)
  // The id has to be read while this user is signed in, because the stored session later belongs
  // to somebody else.
  const vidya = await userId()
  await context.setOffline(true)
  await act(page, 'Hold')
  await expect(page.getByText('Saved offline')).toBeVisible()
  await page.getByRole('button', { name: 'Account menu' }).click()
  await page.getByRole('dialog').getByText('Sign out').click()
  await expect(page.getByRole('dialog')).toContainText('Sign out with 1 unsent change?')
  // Confirming must not drop the change: it is still expected to go out at the end, when its user
  // has signed in again.
  await page.getByRole('dialog').getByRole('button', { name: 'Sign out' }).click()
  await expect(page).toHaveURL('/welcome')
  await context.setOffline(false)

  await signIn(page, 'farida.khan')
  await page.goto(parent.address)
  await expect(page.getByRole('complementary')).toContainText('Farida Khan')
  await expect(page.getByText('Prabha Soman')).toBeVisible()
  const farida = await userId()
  // Her own waiting change is sent after all older ones that are sent at all.
  await context.setOffline(true)
  await actOffline(page, 'Suspend', 'Suspended')
  await context.setOffline(false)
  await expect(page.getByText('All changes synced')).toBeVisible()
  // No text about syncing may be left, so the waiting change of the first user is not announced to
  // the second.
  await expect(page.getByText(/sync/i)).toHaveCount(0)
  expect(authors).toEqual([farida])

  await signOut(page)
  await signIn(page, 'vidya.hegde')
  await page.goto('/')
  // The parent ends as `hold` although `suspended` was chosen later: the second user's change went
  // out first, and the older one follows only now that its own user is back.
  await expect.poll(async () => (await parent.read()).accessStatus).toBe('hold')
  expect(authors).toEqual([farida, vidya])
})

test('a change made offline shows once it is sent, whichever institute other tabs work in', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/logo.svg')
  const parent = await newParent(page, 'Tulasi Varma')
  await page.goto(parent.address)
  await expect(page.getByText('Tulasi Varma')).toBeVisible()
  await page.context().setOffline(true)
  await act(page, 'Hold')
  await expect(page.getByText('Saved offline')).toBeVisible()
  // Simulate another tab that has changed to a different institute.
  await page.evaluate((id) => localStorage.setItem('tavrin.admin.activeInstituteId.v1', id), parent.id)
  await page.context().setOffline(false)
  // This waits until sending is over. The count below is taken once, without retrying, so a toast
  // that lingers makes the test fail.
  await expect(page.getByText('All changes synced')).toBeVisible()
  // The toast disappears immediately, without waiting for its timeout.
  expect(await page.getByText('Saved offline').count()).toBe(0)
  await expect(page.getByRole('row').getByText('Hold')).toBeVisible()
})

test('a waiting or refused change stays visible in the list until the user discards it', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/logo.svg')
  const parent = await newParent(page, 'Yamuna Kurian')
  const access = (status: string) => page.getByRole('row', { name: /Yamuna Kurian/ }).getByText(status)
  await page.goto(parent.address)
  await expect(access('Pending invite')).toBeVisible()
  await page.context().setOffline(true)
  await act(page, 'Hold')
  await expect(access('Hold')).toBeVisible()

  const path = `/api/v1/parents/${parent.id}`
  // One PATCH for this parent is answered with 409. That counts as a refusal, which the user must
  // settle, unlike the 503 in a later test, after which the change is tried again.
  await page.request.post('/dev/faults', { data: { path, method: 'PATCH', status: 409, times: 1 } })
  await page.context().setOffline(false)
  await expect(page.getByText('Not saved: Yamuna Kurian.')).toBeVisible()
  await page.reload()
  // The refused change survives the reload, so it is kept on the device and not just in the memory
  // of the page.
  await expect(access('Hold')).toBeVisible()

  await page.getByRole('button', { name: 'Show changes' }).click()
  const dialog = page.getByRole('dialog')
  await expect(dialog.getByRole('listitem')).toContainText(/Yamuna Kurian · Parent.*Access status: Hold/)
  // The first click only asks, the second confirms. The warning is awaited in between, so that the
  // second click answers the question and does not come too early.
  await dialog.getByRole('button', { name: 'Discard' }).click()
  await expect(dialog).toContainText('What you entered will be lost.')
  await dialog.getByRole('button', { name: 'Discard' }).click()
  await dialog.getByRole('button', { name: 'Close', exact: true }).click()
  await expect(access('Pending invite')).toBeVisible()
  // The service still has the original state, `active`, which the list shows as "Pending invite".
  // The refused value has never been stored there.
  expect((await parent.read()).accessStatus).toBe('active')
})

test('a change on its way when its page is reloaded is sent again by itself', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/logo.svg')
  const parent = await newParent(page, 'Sulochana Pai')
  const sent: string[] = []
  // Never answers the first change. Once its route were removed, the request would go on to the service.
  await page.route(`**${parent.path}`, async (route) => {
    // `sent` doubles as the flag: it is empty until the first PATCH is recorded, and that one is
    // left hanging. Reads and later PATCH requests go on to the service.
    const isFirst = route.request().method() === 'PATCH' && sent.length === 0
    if (isFirst) sent.push(route.request().postDataJSON().access_status)
    else await route.continue()
  })
  await page.goto(parent.address)
  await expect(page.getByText('Sulochana Pai')).toBeVisible()
  await page.context().setOffline(true)
  await act(page, 'Suspend')
  await expect(page.getByText('Saved offline')).toBeVisible()
  await page.context().setOffline(false)
  // The change must be on its way before the reload, otherwise the reload would interrupt nothing.
  await expect.poll(() => sent).toEqual(['suspended'])

  // With the old page, its unanswered request is gone too. The new page has to find the change
  // still stored and send it without any action by the user.
  await page.reload()
  // Ask the service, because the row shows the change before it is sent.
  await expect.poll(async () => pendingBodies(await parent.changes())).toEqual([{ access_status: 'suspended' }])
})

test('a busy service gets all changes in the end, and no older value comes back', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/logo.svg')
  const parent = await newParent(page, 'Meenakshi Iyer')
  await page.goto(parent.address)
  await expect(page.getByText('Meenakshi Iyer')).toBeVisible()
  await page.context().setOffline(true)
  await actOffline(page, 'Hold', 'Hold')
  await actOffline(page, 'Suspend', 'Suspended')
  const { path } = parent
  // Four requests in a row get a 503, then the service works again. During the repeats, `hold` has
  // to stay ahead of `suspended`: if it were sent last, the service would end up with the older
  // value.
  await page.request.post('/dev/faults', { data: { path, method: 'PATCH', status: 503, times: 4 } })
  await page.context().setOffline(false)
  await expect(page.getByText('All changes synced')).toBeVisible()
  await expect(page.getByRole('row').getByText('Suspended')).toBeVisible()
  expect((await parent.read()).accessStatus).toBe('suspended')
})

test('the sign-in page of a Wi-Fi saves nothing and empties no list, and changes go out once it is gone', async ({
  openAs,
}) => {
  const page = await openAs('vidya.hegde', '/logo.svg')
  const parent = await newParent(page, 'Kamala Nayak')
  await page.goto(parent.address)
  await expect(page.getByText('Kamala Nayak')).toBeVisible()
  // The answer looks like a success by its status, 200, and only its HTML content shows that it
  // does not come from the service. A page that trusted the status would take the change as saved.
  const wifi = { status: 200, contentType: 'text/html', body: '<html>Welcome to our network</html>' }
  await page.route('**/api/v1/**', (route) => route.fulfill(wifi))
  // The browser counts as online here, so the change fails because of the answer and not for want
  // of a network.
  await act(page, 'Hold')
  await expect(page.getByText('Not sent yet: Kamala Nayak.')).toBeVisible()
  await page.getByRole('link', { name: 'Teachers' }).click()
  // A list that cannot be read has to say so. An empty table would suggest that there are no
  // teachers.
  await expect(page.getByRole('main').getByText('No answer from the server.')).toBeVisible()

  await page.unroute('**/api/v1/**')
  // Between two attempts, the page waits for up to 30 seconds.
  await expect(page.getByText('All changes synced')).toBeVisible({ timeout: 45_000 })
  expect((await parent.read()).accessStatus).toBe('hold')
})

/** Drops the response, so that the browser repeats the request. */
const dropAnswer = (page: Page, path: string) =>
  page.request.post('/dev/faults', { data: { path, method: 'POST', drop: true, done: true } })

test('a record that the browser has sent twice is reported, because one of the two must be deleted', async ({
  openAs,
}) => {
  const page = await openAs('vidya.hegde', '/complaints')
  await page.getByRole('button', { name: 'New complaint' }).click()
  const dialog = page.getByRole('dialog')
  await dialog.getByLabel('Title').fill('Cold soup')
  await dialog.getByLabel('Body').fill('Twice this week.')
  // The fault is set right before the click, so it meets the POST of this form. The service stores
  // the complaint, the browser gets no answer and sends it again, and a second one is created.
  await dropAnswer(page, '/api/v1/complaints')
  await dialog.getByRole('button', { name: 'Create', exact: true }).click()
  await expect(page.getByRole('status').filter({ hasText: 'Saved twice: Cold soup.' })).toBeVisible()
  await page.getByRole('button', { name: 'Dismiss', exact: true }).click()
  await expect(page.getByText('Saved twice')).toHaveCount(0)
})

test('where the second record can only be archived, the page says so, and no longer once that is done', async ({
  openAs,
}) => {
  const page = await openAs('vidya.hegde', '/admissions?view=programs')
  await page.getByRole('button', { name: 'Add program' }).click()
  const dialog = page.getByRole('dialog')
  await dialog.getByLabel('Program name').fill('Summer school')
  await dropAnswer(page, '/api/v1/admissions/programs')
  await dialog.getByRole('button', { name: 'Create program' }).click()
  const duplicates = page.getByRole('status').filter({ hasText: 'Saved twice: Summer school.' })
  await expect(duplicates).toContainText('Archive one of the two.')
  // Both rows have the same name, and either may be archived, so the first is taken.
  await page.getByRole('row', { name: 'Summer school' }).first().getByRole('button', { name: 'Archive' }).click()
  // The message goes away by itself as soon as one of the two is archived. Nobody has dismissed
  // it.
  await expect(duplicates).toHaveCount(0)
})

/** Stores waiting writes in the format of an earlier version of the application, newest first. */
async function leaveWrites(context: BrowserContext, parentId: string, count: number) {
  // The storage belongs to the origin, so any page of it will do. An image is opened because the
  // application does not run there and cannot touch the writes while they are being stored.
  const page = await context.newPage()
  await page.goto('/logo.svg')
  await page.evaluate(
    ([key, path, total]) => {
      // The times start a minute ago and grow by a millisecond per write. With 500 writes, the
      // first, "1 Lake Road", lies 60,000 milliseconds back and the last, "500 Lake Road", about
      // 59,501.
      const items = Array.from({ length: total }, (_, index) => ({
        id: `oq-${index}`,
        version: 1,
        op: 'update',
        module: 'Parents',
        label: `PATCH ${path}`,
        payload: { kind: 'admin-api', method: 'PATCH', path, body: { address: `${index + 1} Lake Road` } },
        createdAt: new Date(Date.now() - 60_000 + index).toISOString(),
        attempts: 0,
        status: 'pending',
        app: 'admin',
      }))
      // Reversed, the list begins with the newest write. Sending it from front to back would
      // therefore leave the oldest address in place at the end.
      localStorage.setItem(key, JSON.stringify({ items: items.reverse() }))
    },
    [EARLIER_QUEUE, `/api/v1/parents/${parentId}`, count] as const,
  )
  await page.close()
}

/** Records what the page does. The returned function ends that, and returns the longest piece of work. */
async function recordWork(page: Page) {
  const browser = page.context().browser()!
  // `-*` switches all categories off, and the two named after it are switched on again, which
  // keeps the recording small.
  await browser.startTracing(page, { categories: ['-*', 'v8', 'devtools.timeline'] })
  return async () => {
    const { traceEvents } = JSON.parse((await browser.stopTracing()).toString())
    // `tdur` is processor time in microseconds, which does not grow when other programs keep the machine busy.
    const times: number[] = traceEvents.map(({ tdur = 0 }) => tdur / 1000)
    // `reduce` compares two values at a time. A long recording spread into one call of `Math.max`
    // could exceed the number of arguments allowed.
    return times.reduce((longest, time) => Math.max(longest, time))
  }
}

test('500 waiting changes all arrive, while the page stays quick', async ({ openAs }) => {
  // Sent one after the other, they take a busy machine more than a minute.
  test.slow()
  const page = await openAs('vidya.hegde', '/logo.svg')
  const parent = await newParent(page, 'Quintus Lobo')
  const arrived: string[] = []
  // A request counts once its response is complete, so the list shows the order in which the
  // writes were really finished.
  page.on('requestfinished', (request) => {
    if (request.method() === 'PATCH') arrived.push(request.postDataJSON().address)
  })
  // The writes must be in place before the application first starts, as it has to find them there
  // by itself.
  await leaveWrites(page.context(), parent.id, 500)

  const longestWork = await recordWork(page)
  await page.goto('/parents')
  await expect(page.getByText(/Syncing \d+ of 500…/)).toBeVisible()
  await page.getByPlaceholder('Search guardian').fill('Quintus')
  await expect(page.getByRole('row', { name: /Quintus Lobo/ })).toBeVisible()
  // The same progress text is checked before and after the search, which proves that the list was
  // filtered while changes were still being sent.
  await expect(page.getByText(/Syncing \d+ of 500…/)).toBeVisible()
  await page.getByText('All changes synced').waitFor()
  // This 500 is a time in milliseconds, not the number of changes: no single piece of work may
  // take the processor half a second or longer.
  expect(await longestWork()).toBeLessThan(500)
  // All addresses from 1 to 500 must arrive once each, oldest first, although the storage held
  // them newest first.
  await expect.poll(() => arrived).toEqual(Array.from({ length: 500 }, (_, index) => `${index + 1} Lake Road`))
})

test('a full device says that a change was not saved, and keeps the earlier ones', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/logo.svg')
  const parent = await newParent(page, 'Rukmini Bhat')
  await page.goto(parent.address)
  await expect(page.getByText('Rukmini Bhat')).toBeVisible()
  await page.context().setOffline(true)
  await act(page, 'Hold')
  await expect(page.getByText('Saved offline')).toBeVisible()
  await page.evaluate(() => {
    // Each size is written until the storage refuses it, then half of it is tried: 1,000,000,
    // 500,000, 250,000 and so on down to 3 and 1. Half of 1 rounds down to 0, which ends the loop.
    // By then there is no room left even for a short entry. The inner loop has no condition of its
    // own and ends only through the error.
    for (let size = 1_000_000; size >= 1; size = Math.floor(size / 2)) {
      try {
        for (let part = 0; ; part++) localStorage.setItem(`full-${size}-${part}`, 'x'.repeat(size))
      } catch {
        // The storage has no room for this size. Try a smaller one.
      }
    }
  })
  // The first change was stored before the device filled up. This one finds no room, so the user
  // has to be told instead of being promised a later sync.
  await act(page, 'Suspend')
  await expect(
    page.getByText('This change was not saved: you are offline, and this device is out of storage space'),
  ).toBeVisible()
  await page.context().setOffline(false)
  // Only the stored change goes out. The row then has to show `Hold`, not the status that could
  // not be saved.
  await expect.poll(async () => (await parent.changes()).length).toBe(1)
  await expect(page.getByRole('row').getByText('Hold')).toBeVisible()
  expect(pendingBodies(await parent.changes())).toEqual([{ access_status: 'hold' }])
})
