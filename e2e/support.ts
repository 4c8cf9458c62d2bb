import { readFileSync } from 'node:fs'
import { type BrowserContext, test as base, expect, type Locator, type Page, type Route } from '@playwright/test'
import { settings, signIn } from '../scripts/sign-in.mjs'

export const secrets = { password: settings.STAND_IN_PASSWORD ?? '', pin: settings.STAND_IN_PIN ?? '' }

interface Fixtures {
  /** Opens a page as an account of the stand-in: the part before "@neemgrove.example", or a whole address. */
  openAs: (account: string, path?: string) => Promise<Page>
}

/** Without a graphics processor, the blur behind a dialog costs 70 ms of drawing for each letter typed. */
function withoutBlur() {
  const sheet = new CSSStyleSheet()
  sheet.replaceSync('.tv-layer { backdrop-filter: none !important }')
  document.adoptedStyleSheets.push(sheet)
}

export const test = base.extend<Fixtures>({
  // Every context of a journey, and of each try, finds the first records as nobody else has left them.
  storageState: async ({ baseURL }, provide, { testId, retry }) => {
    const cookie = { name: 'standin-world', value: `${testId}-${retry}`, domain: new URL(baseURL!).hostname, path: '/' }
    await provide({
      cookies: [{ ...cookie, expires: -1, httpOnly: true, secure: false, sameSite: 'Lax' }],
      origins: [],
    })
  },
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

/** The class and the section of a page that shows one section at a time. */
export async function chooseSection(page: Page, level: string, section: string) {
  await choose(page, /^Class selection/, level)
  await choose(page, /^Section selection/, section)
}

export async function signOut(page: Page) {
  await page.getByRole('button', { name: 'Account menu' }).click()
  await page.getByRole('dialog').getByText('Sign out').click()
  await expect(page).toHaveURL('/welcome')
}

/** Whatever the application has left in the browser: both storages, databases and caches, as one text. */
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

/** Lets requests to the address wait until somebody calls the function that it returns. */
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

/** What the service has been asked to change, the oldest first. */
export async function changesSent(page: Page) {
  const { data } = await (await page.request.get('/dev/requests')).json()
  return (data as { method: string; path: string; body: object }[]).filter(({ method }) => method !== 'GET')
}

/** Reads and writes in the institute of the page's user, past the screens. */
export async function serviceOf(page: Page) {
  const token = await page.evaluate(() => JSON.parse(localStorage['tavrin.admin.supabase.auth.v1']).access_token)
  const headers = { Authorization: `Bearer ${token}` }
  const get = async (path: string) => (await (await page.request.get(`/api/v1${path}`, { headers })).json()).data
  // Some have no institute yet.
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
    remove: (path: string) => page.request.delete(`/api/v1${path}`, { headers }),
  }
}

/** Lets pages start without network, as in the phone app, which has the application's files on the device. */
export const keepFilesOnDevice = (context: BrowserContext) =>
  context.route(
    ({ pathname }) => !/^\/(api|auth|dev)\//.test(pathname),
    async (route) => route.fulfill({ response: await route.fetch() }),
  )

/** Fails on every finding of axe that keeps somebody from using the page. */
export async function expectAccessible(page: Page) {
  const isThere = await page.evaluate(() => 'axe' in window)
  // A script tag would need the page's leave, which its policy rightly gives to no stranger.
  if (!isThere) await page.evaluate(readFileSync('node_modules/axe-core/axe.min.js', 'utf8'))
  const findings = await page.evaluate(async () => {
    // Colours count once the entrance is over. What runs with the scrolling never ends.
    const entrances = () =>
      document
        .getAnimations()
        .filter(
          ({ effect, playState, timeline }) =>
            playState === 'running' &&
            timeline === document.timeline &&
            effect?.getComputedTiming().endTime !== Infinity,
        )
    // What has just been drawn begins to move with the next frame.
    await new Promise(requestAnimationFrame)
    while (entrances().length > 0) await Promise.allSettled(entrances().map(({ finished }) => finished))
    const { violations } = await (window as unknown as { axe: typeof import('axe-core') }).axe.run()
    return violations
      .filter(({ impact }) => impact === 'serious' || impact === 'critical')
      .map(({ id, nodes }) => `${id}: ${nodes.map((node) => node.target.join(' ')).join(', ')}`)
  })
  expect(findings).toEqual([])
}
