/*
 * Checks that the app keeps working when its script files vanish or arrive as HTML, and when the
 * browser lacks newer built-in methods. Each test creates its condition inside the browser, by
 * answering asset requests itself or by deleting methods before the page runs.
 */
import { expect } from '@playwright/test'
import { signIn } from '../scripts/sign-in.mjs'
import { rowOf, test, untilQuiet } from './support.ts'

test('a tab that was open before a release renews its session', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/logo.svg')
  // The wait starts before the navigation, or a fast response could be missed.
  const sessionFile = page.waitForResponse('**/assets/hostedClient-*.js')
  await page.goto('/students')
  await expect(page.getByText('NE-1071')).toBeVisible()
  // The page loads what renews the session once it is idle.
  await sessionFile
  await untilQuiet(page)
  // From here on no further script can be loaded, so the renewal has to manage with what the page
  // already holds.
  await page.route('**/assets/*.js', (route) => route.fulfill({ status: 404 }))

  await page.evaluate(() => {
    const key = 'tavrin.admin.supabase.auth.v1'
    // An expiry of 1 lies far in the past, so the next request to the service needs a new session
    // first.
    localStorage[key] = JSON.stringify({ ...JSON.parse(localStorage[key]), expires_at: 1 })
  })
  await rowOf(page, 'NE-1071').getByRole('button', { name: 'Student actions' }).click()
  await page.getByRole('menuitem', { name: 'Hold' }).click()
  await expect(page.getByText('Student held')).toBeVisible()
})

test('a user who opens the page during a release can try again', async ({ page }) => {
  await page.route('**/assets/index-*.js', (route) => route.fulfill({ contentType: 'text/html', body: '<p>' }))
  await page.goto('/')
  const retry = page.getByRole('button', { name: 'Try again' })
  await expect(retry).toBeVisible()
  // The retry must be able to fetch the real script.
  await page.unroute('**/assets/index-*.js')
  await retry.click()
  await expect(page.getByRole('heading', { level: 1 })).toContainText('Run your institute')
})

test('the office works in the last browser of Windows 7', async ({ page }) => {
  // Init scripts run before the page's own scripts on each navigation, so all five pages start
  // without these methods.
  await page.addInitScript(() => {
    for (const name of ['toReversed', 'toSorted', 'toSpliced', 'with']) delete (Array.prototype as never)[name]
    for (const name of ['canParse', 'parse']) delete (URL as never)[name]
    for (const holder of [Object, Map]) delete (holder as never)['groupBy']
    delete (URLSearchParams.prototype as never)['size']
  })
  const errors: string[] = []
  page.on('pageerror', ({ message }) => errors.push(message))
  page.on('response', (answer) => answer.status() >= 400 && errors.push(`${answer.status()} ${answer.url()}`))
  await signIn(page, 'vidya.hegde')
  for (const path of ['/', '/students', '/timetable', '/marks', '/fees']) {
    await page.goto(path)
    await expect(page.getByRole('heading', { level: 1 })).toBeVisible()
    await untilQuiet(page)
  }
  expect(errors).toEqual([])
})
