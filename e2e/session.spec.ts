/*
 * Runs the admin application in a browser and checks what becomes of its session and of the data
 * kept on the device when requests stall, the session ends, or somebody else signs in. A typical
 * test opens a page through openAs, holds back or refuses some requests, acts, and then looks at
 * the page, the requests sent or the browser's storage. The order matters: a route or a wait has
 * to be in place before the action that causes the request. Two tables near the end feed loops
 * that make one test for each entry.
 */
import { expect, type Page, type Route } from '@playwright/test'
import { signIn } from '../scripts/sign-in.mjs'
import {
  changesSent,
  choose,
  holdBack,
  keptOnDevice,
  press,
  sessionOver,
  signOut,
  test,
  untilQuiet,
} from './support.ts'

/**
 * Covers the data and the sign-in service alike, so a route on it cuts a page off from both, while
 * the application's own files under /assets/ still load.
 */
const SERVICES = /\/(api|auth)\/v1\//

/**
 * A locator looks the rows up anew at each use, so it stays valid after a reload. The index of
 * nth() starts at 0, so nth(1) is the second row.
 */
const rows = (page: Page) => page.getByRole('region', { name: 'Students' }).getByRole('row')

test('saved rows show at once while the service is out of reach, and are gone for good after the sign-out', async ({
  openAs,
}) => {
  const page = await openAs('vidya.hegde', '/students')
  const context = page.context()
  await expect(rows(page).nth(1)).toContainText('Abhay Agarwal')
  // The rows may reach the device later than the screen. Without this wait, the reload below could
  // find nothing saved to show.
  await expect.poll(() => keptOnDevice(page)).toContain('Abhay Agarwal')

  // Requests never get a response, not even an error.
  await context.route(SERVICES, () => {})
  // The page's time hardly passes: the rows must not wait until a request has timed out.
  await page.clock.install()
  // The clock can only jump forward, so the extra minute covers the time that passes between
  // installing and pausing it.
  await page.clock.pauseAt(Date.now() + 60_000)
  await page.reload()
  // Each attempt lets 20 ms pass for the page and waits up to 100 ms of real time for the row. Ten
  // attempts thus cost the page only about 200 ms, far less than a usual request timeout.
  await expect(async () => {
    await page.clock.runFor(20)
    await expect(rows(page).nth(1)).toContainText('Abhay Agarwal', { timeout: 100 })
  }).toPass()
  await page.clock.resume()

  await signOut(page)
  // A delayed save must not store anything again, not even the emptied lists. Only the router's own notes stay.
  await page.clock.runFor(5000)
  // The optional group also accepts that nothing at all is kept. Anything stored ahead of the
  // router's entry fails the match.
  expect(await keptOnDevice(page)).toMatch(/^(tsr-scroll-restoration.*)?$/)
  await context.unroute(SERVICES)

  // The next user works in the same institute.
  await signIn(page, 'kavita.joshi')
  // Only the list of students hangs now, so the sign-in works, and a row of the previous user
  // could come only from the device.
  await context.route('**/api/v1/students?*', () => {})
  await page.goto('/students')
  await expect(page.getByText('Loading students…')).toBeVisible()
  // Checked after the loading text is visible, because a page that has not rendered yet would pass
  // as well.
  await expect(page.getByText('Abhay')).toHaveCount(0)
})

test('after a change of institute no frame shows a row of the one that was left', async ({ openAs }) => {
  const page = await openAs('arjun.menon', '/students')
  await choose(page, 'Select institute…', /Neemgrove/)
  await expect(rows(page).nth(1)).toContainText('NE-')

  // Holding back the new list stretches the moment between the two institutes, in which an old row
  // could still be visible.
  const answer = await holdBack(page, '**/api/v1/students?*')
  // This is not awaited yet: the loop runs inside the page while the test changes the institute,
  // and its result is collected at the end.
  const frames = page.evaluate(async () => {
    const seen = new Set<string>()
    // Gives the first match in the element's text, or undefined if the element or the match is
    // missing. In the string below this becomes the word "undefined", as in "PEEPAL-JC undefined"
    // while the list is empty.
    const pick = (selector: string, words: RegExp) =>
      words.exec(document.querySelector(selector)?.textContent ?? '')?.[0]
    // Ends once the sidebar and the list both show the new institute. A frame that mixes them,
    // "PEEPAL-JC NE-", is not among the allowed ones below and fails the test.
    while (!seen.has('PEEPAL-JC PE-')) {
      seen.add(`${pick('aside', /NEEMGROVE|PEEPAL-JC/)} ${pick('main', /NE-|PE-/)}`)
      await new Promise(requestAnimationFrame)
    }
    return [...seen]
  })
  await choose(page, 'NEEMGROVE', /Peepal Bank/)
  await expect(page.getByText('Loading students…')).toBeVisible()
  answer()
  // A busy machine may skip the frame with the empty list, so it is optional.
  expect(['NEEMGROVE NE-', 'PEEPAL-JC undefined', 'PEEPAL-JC PE-']).toEqual(expect.arrayContaining(await frames))
})

test('many refused requests in two tabs renew the session once', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/logo.svg')
  const context = page.context()
  // A set of pages, so ten refused requests in one tab still count as one. Size 2 means that both
  // tabs were refused.
  const refused = new Set<Page>()
  const refreshes: string[] = []
  context.on('response', (response) => {
    if (response.status() === 401) refused.add(response.frame().page())
    if (response.url().includes('grant_type=refresh_token')) refreshes.push(response.url())
  })
  await page.goto('/students')
  await expect(rows(page).nth(1)).toBeVisible()

  // An open page would renew the session as soon as it asks for anything.
  await page.goto('/logo.svg')
  // Only the access token is spoiled. The rest of the session stays as it was, so the service
  // refuses requests but the session can still be renewed.
  await page.evaluate(() => {
    const key = 'tavrin.admin.supabase.auth.v1'
    const session = JSON.parse(localStorage.getItem(key)!)
    localStorage.setItem(key, JSON.stringify({ ...session, access_token: 'a.spoiled.token' }))
  })
  // Tabs of one context share localStorage, so this one starts with the same spoiled token.
  const other = await context.newPage()
  const tabs = [page, other]
  // Both renewals wait until both tabs have been refused. Otherwise the first tab could finish
  // early, and the second would start with a good token and prove nothing.
  const renew = await Promise.all(tabs.map((tab) => holdBack(tab, '**/auth/v1/token?*')))
  await Promise.all([page.goto('/students'), other.goto('/parents')])
  await expect.poll(() => refused.size).toBe(2)
  for (const letGo of renew) letGo()
  await expect(rows(page).nth(1)).toBeVisible()
  await expect(other.getByRole('region', { name: 'Guardians' }).getByRole('row').nth(1)).toBeVisible()
  // A second renewal could come late, so count only when both tabs have gone quiet.
  await Promise.all(tabs.map(untilQuiet))
  expect(refreshes).toHaveLength(1)
})

test('on a device without space for the signed-in user, the pages still work', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/logo.svg')
  // An init script runs before the scripts of the page on every load, so the application never
  // gets to use the real setItem.
  await page.addInitScript(() => {
    Storage.prototype.setItem = function store(key: string, value: string) {
      if (key === 'tv_admin_session_v1') throw new DOMException('The quota has been exceeded.', 'QuotaExceededError')
      // Assigning a property stores the value just as setItem does. Calling setItem here would
      // call this replacement again without end.
      this[key] = value
    }
  })
  await page.goto('/students')
  await expect(rows(page).nth(1)).toBeVisible()
})

test('a signed-out visitor sees no frame of a protected page', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/logo.svg')
  await page.addInitScript(() => {
    let count = 0
    // Returns how many frames have shown the signed-in application since the last call.
    const protectedFrames = () => {
      const seen = count
      count = 0
      return seen
    }
    Object.assign(window, { protectedFrames })
    // Looks once per animation frame, so even a protected page that flashes up briefly is counted.
    const look = () => {
      if (document.querySelector('.tv-frame')) count++
      requestAnimationFrame(look)
    }
    look()
  })
  const protectedFrames = () =>
    page.evaluate(() => (window as unknown as { protectedFrames: () => number }).protectedFrames())

  await page.goto('/parents')
  await page.getByRole('link', { name: 'Students' }).click()
  await expect(rows(page).nth(1)).toBeVisible()
  await signOut(page)
  await expect(page.getByRole('link', { name: 'Login' }).first()).toBeVisible()
  // This shows that the counter does notice the frame, and the call also resets it to 0. Without
  // it, the zeros expected below could mean that nothing was counted.
  expect(await protectedFrames()).toBeGreaterThan(0)

  await page.goBack()
  await expect(page).toHaveURL('/welcome')
  await untilQuiet(page)
  expect(await protectedFrames()).toBe(0)
  // Each goto loads a new document, where the init script starts again from 0, so the count
  // belongs to this path alone.
  for (const path of ['/', '/setup', '/fees', '/students/2e62978c-74c2-5eb7-aa02-401d980f16f4']) {
    await page.goto(path)
    await expect(page).toHaveURL('/welcome')
    await expect(page.getByRole('link', { name: 'Login' }).first()).toBeVisible()
    expect(await protectedFrames()).toBe(0)
  }
})

test('a user who is redirected from a page is told why', async ({ openAs }) => {
  const accountant = await openAs('sunil.pillai', '/enrollments')
  await expect(accountant.getByText('Enrollments is not available to your role.')).toBeVisible()
  await expect(accountant).toHaveURL('/')

  const page = await openAs('vidya.hegde', '/students')
  await expect(rows(page).nth(1)).toBeVisible()
  const refuse = (status: number, json: object) => (route: Route) => route.fulfill({ status, json })
  // Refusing the data alone would only make the page renew its session. The renewal is refused as
  // well, so the session is really over.
  await page.context().route('**/api/v1/**', refuse(401, { error: { code: 'UNAUTHENTICATED', message: 'Expired' } }))
  await page.context().route('**/auth/v1/token?*', refuse(400, { error_code: 'refresh_token_not_found' }))
  // Typing a search gives the page a reason to ask the service again after the routes are in
  // place.
  await page.getByPlaceholder('Search by name or ID…').fill('Abhay')
  await expect(page.getByText('Your session has ended. Please sign in again.')).toBeVisible()
  await expect(page).toHaveURL('/welcome')
})

/** Lets the service end the session, and the same user sign in again. */
async function endSession(page: Page, deed: () => Promise<void>) {
  // A read in the background must not end the session before the deed.
  const refuse = await holdBack(page, SERVICES, sessionOver)
  await deed()
  refuse()
  await expect(page).toHaveURL('/welcome')
  // The pattern also covers the sign-in service, so the sign-in below would be refused if the
  // route stayed.
  await page.unroute(SERVICES)
  await signIn(page, 'vidya.hegde')
}

test('an unfinished message outlasts a session that the service ends, but not a sign-out', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/messages')
  const reply = page.getByLabel('Reply')
  await page.getByRole('navigation', { name: 'Conversations' }).getByRole('link').first().click()
  await reply.fill('The key is in the')
  // The click below leaves the conversation, so its address is needed to come back to the same
  // draft.
  const thread = page.url()

  await endSession(page, () => page.getByRole('link', { name: 'Announcements' }).click())
  await page.goto(thread)
  await expect(reply).toHaveValue('The key is in the')
  await signOut(page)
  // Here the user signs out by choice, and the draft must leave the device, unlike after the ended
  // session above.
  expect(await keptOnDevice(page)).not.toContain('The key is in the')
})

test('after the browser data is cleared, the user is told what became of a payment', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/fees?view=students')
  const amount = page.getByLabel('Amount (₹)')
  async function typePayment() {
    await page.getByLabel('Search by name or roll no').fill('Divya Menon 7a')
    await page.getByRole('option', { name: 'Divya Menon · Class 7-A' }).click()
    await amount.fill('1,400')
  }
  await typePayment()
  const other = await page.context().newPage()
  await other.goto('/logo.svg')
  // The browser reports a change of localStorage to the other tabs of the same site, not to the
  // one that made it. So the page with the typed payment hears of this without doing anything.
  await other.evaluate(() => localStorage.clear())
  await expect(page.getByText('What you had just typed was not saved.')).toBeVisible()

  await signIn(page, 'vidya.hegde')
  await page.goto('/fees?view=students')
  await typePayment()
  // Unlike the other tab, this one is not told that its data is gone. The payment must be the first to find out.
  await page.getByRole('button', { name: 'Record payment' }).evaluate((button: HTMLElement) => {
    localStorage.clear()
    button.click()
  })
  await expect(page.getByText('1 unsent change is saved on this device.')).toBeVisible()
})

// Each of these changes first reads something. The read hangs, and meanwhile the user signs out in another window.
const CHANGES_AFTER_A_READ = [
  {
    name: 'an enrollment',
    path: '/enrollments',
    reads: '**/api/v1/academic-years?*',
    async fill(page: Page) {
      await press(page, 'Enroll student')
      await page.getByPlaceholder('Search name, class').fill('—')
      await page.getByRole('option', { name: '· —' }).first().click()
      await choose(page.getByRole('dialog'), 'Section', 'Class 12 · Sec B')
      // The test types no roll number; the page fills it in after the section is chosen. Wait for
      // it, or the form would be sent incomplete.
      await expect(page.getByLabel('Roll number')).not.toHaveValue('')
    },
    button: 'Enroll',
    sentTo: '/enrollments',
  },
  {
    name: 'a payment',
    path: '/fees?view=students',
    reads: /\/payments\?/,
    async fill(page: Page) {
      await page.getByLabel('Search by name or roll no').fill('Divya Menon 7a')
      await page.getByRole('option', { name: 'Divya Menon · Class 7-A' }).click()
      await page.getByLabel('Amount (₹)').fill('1,400')
    },
    button: 'Record payment',
    sentTo: '/payments',
  },
]
for (const change of CHANGES_AFTER_A_READ) {
  const { path, sentTo } = change
  test(`${change.name} that its user has begun before a sign-out is kept for this user, and not sent by the next one`, async ({
    openAs,
  }) => {
    const page = await openAs('vidya.hegde', path)
    await change.fill(page)
    const other = await page.context().newPage()
    await other.goto('/')
    const answer = await holdBack(page, change.reads)
    // The wait starts before the press, because a request sent earlier than the wait would be
    // missed.
    const asked = page.waitForRequest(change.reads)
    await press(page, change.button)
    await asked
    await signOut(other)
    await expect(page.getByText('1 unsent change is saved on this device.')).toBeVisible()
    // The read is answered only after the sign-out, so the change carries on at a time when its
    // user is gone.
    answer()

    // The inner path is that of a sent request and hides the page's path from the loop.
    const sent = async () => (await changesSent(page)).filter(({ path }) => path.endsWith(sentTo))
    // The other user has to come first. Once the owner is back, the change is sent, and nothing
    // would be left that could go out under the wrong name.
    for (const [account, count] of [
      ['kavita.joshi', 0],
      ['vidya.hegde', 1],
    ] as const) {
      await signIn(page, account)
      await page.goto(path)
      await expect(page.getByRole('button', { name: 'Account menu' })).toBeVisible()
      // A count of 0 is true from the start, so give the page time to send something wrong. A
      // count of 1 needs no such wait, as the poll itself waits for it.
      if (count === 0) await untilQuiet(page)
      await expect.poll(async () => (await sent()).length).toBe(count)
      if (count === 0) await signOut(page)
    }
  })
}

// These changes never wait in the offline queue, so their forms have to keep them.
const UNQUEUED_FORMS = [
  { path: '/fees?view=class-fees', save: 'Save all', typed: { 'Tuition, Class 2': '18,511' } },
  { path: '/classes', opener: 'New Class', save: 'Create', typed: { 'Class name': 'Class 3', 'Section name': 'K' } },
  {
    path: '/transport?view=drivers',
    opener: 'Add Driver',
    save: 'Save',
    typed: { Name: 'Ravi Pawar', Phone: '98765 43210', 'License number': 'MH12 2020 0001' },
    secret: { 'App account PIN': '907153' },
  },
]
for (const { path, opener, save, typed, secret = {} } of UNQUEUED_FORMS) {
  test(`what was typed in ${path} outlasts a session that ends at "${save}"`, async ({ openAs }) => {
    const page = await openAs('vidya.hegde', path)
    // The class fees have no opener, because their form is part of the page.
    if (opener) await press(page, opener)
    for (const [label, text] of Object.entries({ ...typed, ...secret })) await page.getByLabel(label).fill(text)
    // The press on the save button is the deed, so the session ends while exactly this request is
    // under way.
    await endSession(page, () => press(page, save))
    const kept = await keptOnDevice(page)
    for (const pin of Object.values(secret)) expect(kept).not.toContain(pin)

    await page.goto(path)
    if (opener) await press(page, opener)
    for (const [label, text] of Object.entries(typed)) await expect(page.getByLabel(label)).toHaveValue(text)
    // A secret is not kept on the device, so its field comes back empty while the others are
    // restored.
    for (const label of Object.keys(secret)) await expect(page.getByLabel(label)).toHaveValue('')
  })
}
