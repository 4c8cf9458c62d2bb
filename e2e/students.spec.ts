/*
 * Checks the list of students: paging, printing, searching, filtering, deleting, failing requests
 * and export. The server gives the rows in portions of 100, of which the desktop view shows 25 at
 * a time, and a plus sign in the count says that more exist. Many checks follow from these
 * numbers. Tests about slow or failed requests set up their routes before the requests are made,
 * and recognise them by the search text or the cursor in the address.
 */
import { readFile } from 'node:fs/promises'
import { expect } from '@playwright/test'
import { databaseOffline, expectAccessible, holdBack, test } from './support.ts'

test('a clerk finds one of 1,200 students, and the way back leads to the same rows', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/students')
  const rows = page.getByRole('region', { name: 'Students' }).getByRole('row')
  await expect(page.getByText('Showing 1–25 of 100+')).toBeVisible()
  await expectAccessible(page)
  await page.getByRole('button', { name: 'Next' }).click()
  await expect(page.getByText('Showing 26–50 of 100+')).toBeVisible()
  // The first row of the new page has to be in view, though the button was at the end of the list.
  await expect(rows.nth(1)).toBeInViewport()

  // Paper has all rows loaded so far, whichever page is shown, and says that there are more.
  await page.evaluate(() => dispatchEvent(new Event('beforeprint')))
  // The header and the 100 loaded rows, not just the 25 of the page shown.
  await expect(rows).toHaveCount(101)
  await expect(page.getByText('Only the first 100 students')).toBeVisible()
  // After printing, the list must return to the second page and not to the first.
  await page.evaluate(() => dispatchEvent(new Event('afterprint')))
  await expect(page.getByText('Showing 26–50 of 100+')).toBeVisible()

  await page.getByPlaceholder('Search by name or ID…').pressSequentially('NE-0550')
  // The header and one student.
  await expect(rows).toHaveCount(2)
  await expect(page.getByText('1 student · All classes')).toBeVisible()
  // For screen readers.
  await expect(page.getByText('1 result', { exact: true })).toBeAttached()
  await rows.nth(1).press('Enter')
  await expect(page).toHaveURL(/\/students\/[\da-f-]{36}$/)
  await page.getByRole('link', { name: 'Back to students' }).click()
  // The search lives on in the list, so the way back does not start again with all students.
  await expect(page.getByPlaceholder('Search by name or ID…')).toHaveValue('NE-0550')
  await expect(rows).toHaveCount(2)
})

test('typing on a slow network does not wait for the answers to its first letters', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/students')
  await expect(page.getByText('Showing 1–25 of 100+')).toBeVisible()
  // Matches requests whose search does not begin with the full number: NE-0 and NE-055 match,
  // NE-0555 does not. These are held back, while the final search is answered.
  const firstLetters = /students\?.*q=(?!ne-0555)/i
  await holdBack(page, firstLetters)
  // A cancelled request counts as failed in the browser, so this waits for the page to give up an
  // outdated search.
  const ended = page.waitForEvent('requestfailed', (request) => firstLetters.test(request.url()))
  const search = page.getByPlaceholder('Search by name or ID…')
  // Both run together, so that the wait is listening while the letters are typed. It makes sure
  // that an outdated request is on its way before the rest follows.
  await Promise.all([page.waitForRequest(firstLetters), search.pressSequentially('NE-0')])
  await search.pressSequentially('555')
  await expect(page.getByRole('row', { name: /NE-0555/ })).toBeVisible()
  // The right row alone would not show that the old request was cancelled rather than left open.
  await ended
})

test('the list has one filters menu, which either of its buttons opens and closes', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/students?section=ROSE')
  const menu = page.getByRole('menu', { name: 'Filters' })
  const [button, other] = [page.getByRole('button', { name: 'Filters' }).first(), page.locator('.tv-filters__trigger')]
  await button.click()
  await page.getByRole('menuitem', { name: 'Class' }).hover()
  // Class 6 has no section ROSE, so the section filter is reset.
  await page.getByRole('menuitemradio', { name: 'Class 6', exact: true }).click()
  await expect(page.getByText(/^\d+ students · Class 6 · all sections$/)).toBeVisible()
  // Choosing a class leaves the menu open, so this click closes it.
  await button.click()
  await expect(menu).toHaveCount(0)

  await other.click()
  await expectAccessible(page)
  await page.getByRole('button', { name: 'Clear class filter' }).click()
  await expect(page).toHaveURL('/students')
  // The menu was opened with the other button and is closed with this one, so both have to share
  // one state.
  await button.click()
  await expect(menu).toHaveCount(0)
})

test('a student is held, and leaves for the recycle bin, whose page is easily found', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/students?q=NE-0809')
  // Works while the search leaves a single student, because the locator of the button fails if it
  // finds several.
  const act = async (action: string) => {
    await page.getByRole('button', { name: 'Student actions' }).click()
    await page.getByRole('menuitem', { name: action }).click()
  }
  await act('Hold')
  // Limited to the list, so that the same word in the menu does not count.
  await expect(page.getByRole('region', { name: 'Students' }).getByText('Hold')).toBeVisible()
  await act('Delete')
  await page.getByRole('dialog').getByRole('button', { name: 'Delete student' }).click()
  await expect(page.getByText('No students found')).toBeVisible()

  // The storage page is switched off by default, so the link and the search both lead to its switch.
  const link = page.getByRole('link', { name: 'Switch on the Recycle Bin' })
  await expect(link).toHaveAttribute('href', '/modules#storage')
  await page.keyboard.press('Control+k')
  await page.getByRole('combobox', { name: 'Search' }).fill('recycle bin')
  await page.getByRole('option', { name: 'Recycle Bin Switch on in Modules' }).click()
  await expect(page).toHaveURL('/modules#storage')
  const storage = page.getByRole('switch', { name: 'Storage' })
  await expect(storage).toBeInViewport()
  // The switch takes effect without a reload: the same search now opens the recycle bin itself.
  await storage.click()
  await page.keyboard.press('Control+k')
  await page.getByRole('combobox', { name: 'Search' }).fill('recycle')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('button', { name: 'Recycle Bin' })).toHaveAttribute('aria-pressed', 'true')

  await page.goto('/students?q=NE-0810')
  await act('Delete')
  await page.getByRole('dialog').getByRole('button', { name: 'Delete student' }).click()
  await page.getByRole('link', { name: 'Open the Recycle Bin' }).click()
  // The two students deleted in this test.
  await expect(page.getByRole('listitem').filter({ hasText: 'Students' }).getByText('90d left')).toHaveCount(2)
})

test('failed requests are reported, and only repeated by the user', async ({ openAs }) => {
  // Starts outside the app, so that the route is in place before the list makes its first request.
  const page = await openAs('vidya.hegde', '/logo.svg')
  const asked: string[] = []
  // The first portion has no cursor in its address and loads, unless the search is "lost". The
  // portions after it fail.
  const failing = /api\/v1\/students\?.*(q=lost|cursor=)/
  await page.route(failing, async (route) => {
    asked.push(route.request().url())
    await databaseOffline(route)
  })

  await page.goto('/students?q=lost')
  await expect(page.getByText('Database offline')).toBeVisible()

  // Empties the array in place, since the route handler goes on adding to this same one.
  asked.length = 0
  await page.goto('/students?page=3')
  // Page 3 begins at row 2 × 25 + 1 = 51, which is within the first 100. These rows have to stay
  // visible although the next portion has failed.
  await expect(page.getByText('Showing 51–75 of 100+')).toBeVisible()
  await expect(page.getByText('More students could not be loaded.')).toBeVisible()
  // Wait, to make sure that the failed request is not repeated endlessly.
  await page.waitForTimeout(3000)
  expect(asked.length).toBeLessThanOrEqual(2)
  const desk = page.viewportSize()!
  await page.setViewportSize({ width: 390, height: 844 })
  // The list form demands exactly one alert, so the narrow layout must not report the failure
  // twice.
  await expect(page.getByRole('alert')).toHaveText(['The next rows could not be loaded.'])
  await page.setViewportSize(desk)

  // The failure has to end before the retry. The count then grows from 100+ to 200+, while the
  // same rows stay on the screen.
  await page.unroute(failing)
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect(page.getByText('Showing 51–75 of 200+')).toBeVisible()
})

test('a phone scrolls through all students and exports every one', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/students')
  await page.setViewportSize({ width: 390, height: 844 })
  // The wait has to start before the click, or a quick download could be missed.
  const [file] = await Promise.all([
    page.waitForEvent('download'),
    page.getByRole('button', { name: 'Export CSV' }).click(),
  ])
  expect(file.suggestedFilename()).toBe('students-directory.csv')
  await expect(page.getByText(/Saved to Downloads · \d,\d{3} students/)).toBeVisible()
  // With the byte order mark, spreadsheet programs show names in all scripts correctly.
  expect(await readFile(await file.path(), 'utf8')).toMatch(/^\uFEFFid,/)

  await expect(page.getByText('Showing 1–25 of 100+')).toBeVisible()
  // The main element scrolls here, not the window. Reaching its end loads the next portion, which
  // raises the count to 200+.
  await page.locator('main').evaluate((area) => area.scrollTo(0, area.scrollHeight))
  await expect(page.getByText('Showing 1–25 of 200+')).toBeVisible()
})
