import { readFileSync } from 'node:fs'
import { type BrowserContext, test as base, expect, type Locator, type Page, type Route } from '@playwright/test'
import { settings, signIn } from '../scripts/sign-in.mjs'

export const secrets = { password: settings.STAND_IN_PASSWORD ?? '', pin: settings.STAND_IN_PIN ?? '' }

interface Fixtures {
  /**
   * Opens a page as a user of the stand-in. `account` is the part before "@neemgrove.example", or a whole email
   * address.
   */
  openAs: (account: string, path?: string) => Promise<Page>
  closeAll: void
}

/** Removes the blur behind dialogs, because without a GPU it costs 70 ms for each letter typed. */
function withoutBlur() {
  const sheet = new CSSStyleSheet()
  sheet.replaceSync('.tv-layer { backdrop-filter: none !important }')
  document.adoptedStyleSheets.push(sheet)
}

/** Closes the pages of a test. Requests that its routes still answer would otherwise fail the next test. */
async function close(context: BrowserContext) {
  const routed = [context, ...context.pages()]
  await Promise.all(routed.map((place) => place.unrouteAll({ behavior: 'ignoreErrors' })))
  await context.close()
}

export const test = base.extend<Fixtures>({
  // Each test and each retry gets its own data in the stand-in, untouched by the others.
  storageState: async ({ baseURL }, provide, { testId, retry }) => {
    const cookie = { name: 'standin-world', value: `${testId}-${retry}`, domain: new URL(baseURL!).hostname, path: '/' }
    await provide({
      cookies: [{ ...cookie, expires: -1, httpOnly: true, secure: false, sameSite: 'Lax' }],
      origins: [],
    })
  },
  context: async ({ context }, provide) => {
    await provide(context)
    await close(context)
  },
  // Pages that a test leaves open would go on working beside the next ones.
  closeAll: [
    async ({ browser }, provide) => {
      await provide()
      await Promise.all(browser.contexts().map(close))
    },
    { auto: true },
  ],
  openAs: async ({ browser }, provide) => {
    await provide(async (account, path = '/') => {
      const context = await browser.newContext()
      await context.addInitScript(withoutBlur)
      const page = await context.newPage()
      await signIn(page, account)
      await page.goto(path)
      return page
    })
  },
})

export const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
export const rowOf = (page: Page, text: string) => page.getByRole('row').filter({ hasText: text })

/** Opens the list of a field, and takes one of its options. */
export async function choose(place: Page | Locator, field: string | RegExp, option: string | RegExp) {
  const page = 'page' in place ? place.page() : place
  await place.getByRole('button', { name: field }).click()
  await page.getByRole('option', { name: option, exact: true }).click()
}

/** Chooses class and section on a page that shows one section at a time. */
export async function chooseSection(page: Page, level: string, section: string) {
  await choose(page, /^Class selection/, level)
  await choose(page, /^Section selection/, section)
}

export async function signOut(page: Page) {
  await page.getByRole('button', { name: 'Account menu' }).click()
  await page.getByRole('dialog').getByText('Sign out').click()
  await expect(page).toHaveURL('/welcome')
}

/**
 * Everything that the application has stored in the browser, as one text: local and session storage, databases and
 * caches.
 */
export const keptOnDevice = (page: Page) =>
  page.evaluate(async () => {
    const finished = <Result>(request: IDBRequest<Result>) =>
      new Promise<Result>((resolve) => {
        request.onsuccess = () => resolve(request.result)
      })
    const kept = [...Object.entries(localStorage), ...Object.entries(sessionStorage)].map(String)
    for (const { name = '' } of await indexedDB.databases()) {
      const database = await finished(indexedDB.open(name))
      for (const storeName of database.objectStoreNames) {
        const store = database.transaction(storeName).objectStore(storeName)
        const [keys, values] = await Promise.all([finished(store.getAllKeys()), finished(store.getAll())])
        kept.push(...keys.map((key, index) => `${String(key)}: ${JSON.stringify(values[index])}`))
      }
      database.close()
    }
    for (const name of await caches.keys()) {
      const cache = await caches.open(name)
      for (const request of await cache.keys()) kept.push(request.url, await (await cache.match(request))!.text())
    }
    return kept.join('\n')
  })

export const databaseOffline = (route: Route) =>
  route.fulfill({ status: 500, json: { error: { code: 'INTERNAL', message: 'Database offline' } } })

/** The answer to every request once the service has ended the session. */
export const sessionOver = (route: Route) =>
  route.fulfill({ status: 401, json: { error: { code: 'UNAUTHENTICATED' }, error_code: 'refresh_token_not_found' } })

/**
 * Lets the test move the time by days. The sessions of the service follow, otherwise the application would take the
 * device's clock for wrong.
 */
export async function installClock(page: Page) {
  await page.clock.install()
  await page.route('**/auth/v1/token?*', async (route) => {
    const response = await route.fetch()
    const session = await response.json()
    let seconds = 0
    // The page may change meanwhile, and then has no time for a moment.
    await expect(async () => {
      seconds = Math.round((await page.evaluate(() => Date.now())) / 1000)
    }).toPass()
    await route.fulfill({ response, json: { ...session, expires_at: seconds + session.expires_in } })
  })
}

/** Holds back requests to the URL until the returned function is called. */
export async function holdBack(page: Page, url: string | RegExp, answer = (route: Route) => route.continue()) {
  let letGo = () => {}
  const isOver = new Promise<void>((resolve) => {
    letGo = resolve
  })
  await page.route(url, async (route) => {
    await isOver
    await answer(route)
  })
  return letGo
}

/**
 * Waits until the page has all the answers it asked for, and its idle tasks ask for nothing more. The page's clock must
 * be running.
 */
export async function untilQuiet(page: Page) {
  const requests = await page.requests()
  for (const request of requests) await request.response()
  // Idle tasks start up to 250 ms after the last answer.
  await page.evaluate(() => new Promise((done) => setTimeout(() => requestIdleCallback(done), 300)))
  if ((await page.requests()).at(-1) !== requests.at(-1)) await untilQuiet(page)
}

/** The write requests that the service has received, oldest first. */
export async function changesSent(page: Page) {
  const { data } = await (await page.request.get('/dev/requests')).json()
  return (data as { method: string; path: string; body: object }[]).filter(({ method }) => method !== 'GET')
}

/** Reads and writes data directly through the API, as the page's user. */
export async function serviceOf(page: Page) {
  const token = await page.evaluate(() => JSON.parse(localStorage['tavrin.admin.supabase.auth.v1']).access_token)
  const headers = { Authorization: `Bearer ${token}` }
  const get = async (path: string) => (await (await page.request.get(`/api/v1${path}`, { headers })).json()).data
  // Some users have no institute yet.
  const instituteId: string | undefined = (await get('/me')).institutes[0]?.instituteId
  return {
    instituteId,
    get,
    create: async (path: string, data: object): Promise<string> => {
      const answer = await page.request.post(`/api/v1${path}`, {
        headers,
        data: { institute_id: instituteId, ...data },
      })
      expect(answer.status(), await answer.text()).toBeLessThan(300)
      return (await answer.json()).data.id
    },
    update: (path: string, data: object) => page.request.patch(`/api/v1${path}`, { headers, data }),
    remove: (path: string) => page.request.delete(`/api/v1${path}`, { headers }),
  }
}

/** Activates the next academic year, as a colleague does in another browser. */
export async function activateNextYear(page: Page) {
  const { update, get, instituteId } = await serviceOf(page)
  const years: { id: string; status: string }[] = await get(`/academic-years?institute_id=${instituteId}`)
  await update(`/academic-years/${years.find(({ status }) => status === 'upcoming')!.id}`, { status: 'active' })
}

/** Lets pages load offline, as in the phone app, which has the application's files on the device. */
export const keepFilesOnDevice = (context: BrowserContext) =>
  context.route(
    ({ pathname }) => !/^\/(api|auth|dev)\//.test(pathname),
    async (route) => route.fulfill({ response: await route.fetch() }),
  )

/** Fails on serious and critical findings of axe. */
export async function expectAccessible(page: Page) {
  const isThere = await page.evaluate(() => 'axe' in window)
  // Run axe by `evaluate`, because the page's content security policy blocks an injected script tag.
  if (!isThere) await page.evaluate(readFileSync('node_modules/axe-core/axe.min.js', 'utf8'))
  const findings = await page.evaluate(async () => {
    // Check colours only after entrance animations. Ignore scroll-driven and endless ones, which never finish.
    const entrances = () =>
      document
        .getAnimations()
        .filter(
          ({ effect, playState, timeline }) =>
            playState === 'running' &&
            timeline === document.timeline &&
            effect?.getComputedTiming().endTime !== Infinity,
        )
    // Animations of new elements start in the next frame.
    await new Promise(requestAnimationFrame)
    while (entrances().length > 0) await Promise.allSettled(entrances().map(({ finished }) => finished))
    const { violations } = await (window as unknown as { axe: typeof import('axe-core') }).axe.run()
    return violations
      .filter(({ impact }) => impact === 'serious' || impact === 'critical')
      .map(({ id, nodes }) => `${id}: ${nodes.map((node) => node.target.join(' ')).join(', ')}`)
  })
  expect(findings).toEqual([])
}
