import { expect, type Page } from '@playwright/test'
import { PAGE_LABELS_BY_PATH } from '../src/core/pages/pageLabels.ts'
import { today } from '../standin/kit/time.ts'
import { signOut, test, untilQuiet } from './support.ts'

/** Removes all fields but the ids from the first record of each list. */
async function emptyFirstRecords(page: Page) {
  await page.route(/\/api\/v1\/(?!me\b)/, async (route) => {
    if (route.request().method() !== 'GET') return route.continue()
    const response = await route.fetch()
    // Responses that contain a photo are not JSON.
    const json = await response.json().catch(() => null)
    const [first] = Array.isArray(json?.data) ? json.data : []
    if (!first) return route.fulfill({ response })
    json.data[0] = Object.fromEntries(Object.entries(first).filter(([name]) => /^id$|Id$/.test(name)))
    await route.fulfill({ response, json })
  })
}

test('every page of the menu opens under its title, also when a record lacks everything', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/logo.svg')
  await emptyFirstRecords(page)
  // Some modules are off until an administrator switches them on.
  await page.evaluate(() => {
    const modules = { storage: true, attendance: true, accounts: true, 'homework-logs': true }
    localStorage.setItem('tavrin.admin.enabledModules.v1', JSON.stringify(modules))
  })
  await page.goto('/')
  await expect(page.getByRole('complementary')).toContainText('Neemgrove School')
  const crashes: string[] = []
  page.on('pageerror', ({ message }) => crashes.push(message))

  const titles = new Set<string>()
  // Leave out the page "/institute", because it redirects to the settings.
  const paths = Object.keys(PAGE_LABELS_BY_PATH).filter((path) => path !== '/institute')
  for (const path of paths) {
    const before = await page.title()
    await page.evaluate((address) => history.pushState({}, '', address), path)
    if (path !== '/') await expect(page).not.toHaveTitle(before)
    await expect(page.getByRole('main').getByRole('heading').first()).toBeVisible()
    await expect(page.locator('main .skeleton')).toHaveCount(0)
    await expect(page.getByText('This page failed to load')).toHaveCount(0)
    titles.add(await page.title())
  }
  expect(titles.size).toBe(paths.length)
  expect(crashes).toEqual([])
})

test('the attendance of a section and its rules open also when a record lacks everything', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/logo.svg')
  await emptyFirstRecords(page)
  await page.goto(`/student-attendance?date=${today()}`)
  const section = page.getByRole('row', { name: /Submitted|Draft/ }).first()
  await section.click()
  await expect(page.getByRole('group', { name: 'Students' })).toBeAttached()
  await page.getByRole('tab', { name: 'Attendance settings' }).click()
  await expect(page.getByRole('row', { name: /Daily|Period/ }).first()).toBeVisible()
})

test('the files of a section are preloaded, and the data of a page when the pointer is over its link', async ({
  openAs,
}) => {
  const page = await openAs('vidya.hegde', '/logo.svg')
  const requests: string[] = []
  page.on('request', (request) => requests.push(request.url()))
  const has = (part: string) => () => requests.some((url) => url.includes(part))
  await page.goto('/complaints')
  await expect(page.getByRole('button', { name: /Fee receipt/ })).toBeVisible()
  // The files are fetched once the page has nothing else to load.
  await untilQuiet(page)
  await expect.poll(has('/assets/announcements-')).toBe(true)
  expect(has('/api/v1/announcements')()).toBe(false)
  await page.getByRole('link', { name: 'Announcements' }).hover()
  await expect.poll(has('/api/v1/announcements')).toBe(true)
  await expect(page).toHaveURL('/complaints')
})

/** Resolves when the page has fetched these files with all that they import. Call it before the page loads. */
async function filesFetched(page: Page, ...files: RegExp[]) {
  const answers = await Promise.all(files.map((file) => page.waitForResponse(file)))
  for (const answer of answers) await page.evaluate(`import('${answer.url()}').then(() => {})`)
}

test('without network people search and sign out, and a page that was missing opens later', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/logo.svg')
  // Wait for the files of the search and the sign-in page, which are fetched while the page is idle.
  const searchAndSignIn = filesFetched(page, /GlobalSearchDialog/, /sign-in-.+\.js/)
  await page.goto('/students')
  await searchAndSignIn
  await expect(page.getByRole('row').nth(1)).toBeVisible()
  await page.context().setOffline(true)
  await page.keyboard.press('Control+k')
  await expect(page.getByRole('option', { name: 'Parents' })).toBeVisible()
  await page.keyboard.press('Escape')

  await page.getByRole('button', { name: 'Academics' }).click()
  await page.getByRole('link', { name: 'Classes' }).click()
  await expect(page.getByText('This could not be loaded.')).toBeVisible()
  await page.getByRole('link', { name: 'Enrollments' }).click()
  await expect(page.getByText('This could not be loaded.')).toBeVisible()
  await page.context().setOffline(false)
  await expect(page.getByRole('row').nth(1)).toBeVisible()

  // Reload, because the page may or may not have reloaded itself for the missing file. The files are then fetched
  // again.
  const signIn = filesFetched(page, /sign-in-.+\.js/)
  await page.reload()
  await signIn

  await page.context().setOffline(true)
  await signOut(page)
  await expect(page.getByRole('heading', { name: 'Run your institute from one admin desk' })).toBeVisible()
})

test('a page whose main files cannot be loaded says so, and opens when they can', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/logo.svg')
  let requests = 0
  const frame = '**/assets/signed-in-*.js'
  await page.route(frame, (route) => {
    requests++
    return route.abort()
  })
  let loads = 0
  page.on('load', () => loads++)
  await page.goto('/students')
  // The page reloads itself once, because a new release could have replaced the file.
  await expect.poll(() => loads).toBe(2)
  await expect(page.getByText('This could not be loaded.')).toBeVisible()
  expect(requests).toBeLessThan(20)

  await page.unroute(frame)
  // Click slowly, like a user, because the next attempt is only possible a moment after the last one.
  await page.getByRole('button', { name: 'Try again' }).click({ delay: 300 })
  await expect(page.getByRole('row').nth(1)).toBeVisible()
})

test('a page whose file went with an earlier release opens all the same', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/logo.svg')
  const file = '**/assets/parents.index-*.js'
  let isComplete = false
  await page.route(file, (route) => (isComplete ? route.continue() : route.fulfill({ status: 404 })))
  await page.goto('/students')
  // Serve the file again as soon as the page reloads, as if the new release were then complete.
  page.on('request', (request) => {
    isComplete ||= request.isNavigationRequest()
  })
  await page.getByRole('link', { name: 'Parents' }).click()
  await expect(page.getByRole('region', { name: 'Guardians' })).toBeVisible()
})
