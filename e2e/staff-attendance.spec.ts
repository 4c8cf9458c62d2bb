/*
 * Checks how the attendance of teachers is marked when people, networks and days get in each
 * other's way. Two sessions that mark the same day show how marks are merged on saving and after
 * working offline. Other tests move a fake clock past midnight or hold back reads, to see when
 * marks count as unsaved. The order of steps matters throughout: waits are created before the
 * action that they wait for, and routes and clocks are set up before the page loads.
 */
import { expect, type Page } from '@playwright/test'
import { addDays, today } from '../standin/kit/time.ts'
import { choose, databaseOffline, expectAccessible, holdBack, installClock, press, test } from './support.ts'

const pick = (page: Page, teacher: string, status: string) => choose(page, `Status of ${teacher}`, status)

test('two people mark one day, without network too, and each mark arrives', async ({ openAs }) => {
  // A day before the stand-in's records, so that nobody is marked yet.
  const address = `/teacher-attendance?date=${addDays(today(), -400)}`
  const page = await openAs('vidya.hegde', address)
  await press(page, 'All present')
  await expectAccessible(page)
  await pick(page, 'Abhay Desai', 'Leave')
  // A colleague begins with the same empty day, and marks it first.
  const colleague = await openAs('vidya.hegde', address)
  await press(colleague, 'All present')
  await pick(colleague, 'Aditya Bhat', 'Absent')
  await press(colleague, 'Save draft')
  await expect(colleague.getByText('Teacher attendance saved')).toBeVisible()
  // This page still builds on the empty day, but the colleague has saved in between. The submit
  // therefore stops and asks the user to check the merged marks first.
  await press(page, 'Submit day')
  await press(page, 'Submit')
  await expect(page.getByText('Check them and submit again.')).toBeVisible()
  // The marks are merged teacher by teacher: the absence is the colleague's, the leave is from
  // this page, and neither "All present" has wiped out the other's mark. The space at the start of
  // the pattern keeps "11 absent" from matching.
  await expect(page.getByText(/ 1 absent · 0 half day · 1 leave/)).toBeVisible()
  await pick(page, 'Abhay Thomas', 'Half day')
  await press(page, 'Save draft')
  await expect(page.getByText('Teacher attendance saved')).toBeVisible()
  await expect(page.getByText(/ 1 absent · 1 half day · 1 leave/)).toBeVisible()
  // The page now has the saved marks, also for work without network.
  await expect(page.getByRole('button', { name: 'Save draft' })).toBeEnabled()

  // Cuts off this page's context alone. The colleague works in another context and stays online,
  // which the save below relies on.
  await page.context().setOffline(true)
  await pick(page, 'Abhay Thomas', 'Present')
  await press(page, 'Submit day')
  await press(page, 'Submit')
  await expect(page.getByText('They will be sent as a draft when you are back online')).toBeVisible()
  // Waits for the save itself, not for a message on the screen, as the message of the first save
  // could still be showing.
  const isSaved = colleague.waitForResponse((answer) => answer.request().method() === 'PUT' && answer.ok())
  await pick(colleague, 'Ajay Sen', 'Absent')
  await press(colleague, 'Save draft')
  await isSaved
  // The colleague's second absence has to be stored before this, so that the waiting marks meet a
  // day that has changed since they were made.
  await page.context().setOffline(false)
  await expect(page.getByText('Draft', { exact: true })).toBeVisible()
  // Marks that are not on the screen yet could not be submitted.
  await expect(page.getByText(/ 2 absent · 0 half day · 1 leave/)).toBeVisible()
  // The offline submit arrived as a draft, so the day has to be submitted once more, now that the
  // merged counts are on the screen: 2 absences from the colleague, no half day after the offline
  // change, and 1 leave.
  await press(page, 'Submit day')
  await press(page, 'Submit')
  // The counts are the same as for the draft. The text about editing is what tells the submitted
  // day from it.
  await expect(page.getByText(/ 2 absent · 0 half day · 1 leave · edit for 20h/)).toBeVisible()
})

test('the last day is opened again from the history, and a failed read offers no marking', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/teacher-attendance?view=history')
  const days = page.getByRole('region', { name: 'Submitted days' }).locator('[data-row]')
  await days.nth(1).click()
  await expect(page.getByText('Locked', { exact: true })).toBeVisible()
  // An absence proves something only once the day has loaded, so the check for "Locked" comes
  // first.
  await expect(page.getByRole('button', { name: 'Edit attendance' })).toHaveCount(0)
  await page.goBack()
  // The attribute holds the date of the row. It is read now, because the list is gone once the day
  // is open.
  const last = await days.first().getAttribute('data-row')
  await days.first().click()
  await page.getByRole('link', { name: 'Back', exact: true }).click()
  await days.first().click()
  await press(page, 'Edit attendance')
  await expect(page.getByRole('button', { name: 'Submit day' })).toBeVisible()
  await expect(page).toHaveURL(new RegExp(`date=${last}`))

  await page.route('**/staff-attendance?*', databaseOffline)
  await page.goto(`/teacher-attendance?date=${addDays(today(), 2)}`)
  await expect(page.getByText('Database offline')).toBeVisible()
  // A form shown after a failed read would look like a day without marks, and saving it could
  // replace marks that exist.
  await expect(page.getByRole('button', { name: 'Save draft' })).toHaveCount(0)
})

test('a page left open overnight goes on with the new day, but keeps a day with unsaved marks', async ({ openAs }) => {
  const page = await openAs('vidya.hegde')
  // The clock has to be in place before the attendance page loads, so that the timers of the page
  // run on it and fastForward reaches them.
  await installClock(page)
  await page.goto('/teacher-attendance')
  const date = page.getByLabel('Attendance date')
  await expect(date).toBeVisible()
  const yesterday = await date.inputValue()
  // Fires timers that are due at most once, like a device that wakes up. The page has to notice
  // the new day from the time, not by counting ticks.
  await page.clock.fastForward('24:00:00')
  await expect(date).not.toHaveValue(yesterday)

  const marked = await date.inputValue()
  await pick(page, 'Abhay Desai', 'Leave')
  await page.clock.fastForward('24:00:00')
  await expect(page.getByText('some of its marks were not saved')).toBeVisible()
  await expect(date).toHaveValue(marked)
  await expect(page.getByRole('button', { name: 'Status of Abhay Desai' })).toHaveText('Leave')
  await press(page, 'All present')
  await press(page, 'Save draft')
  await expect(page.getByText('Teacher attendance saved')).toBeVisible()
  await expect(page.getByRole('button', { name: 'Save draft' })).toBeEnabled()
  // Saving does not move the page to the new day. The user does that with "Show today".
  await expect(date).toHaveValue(marked)
  await press(page, 'Show today')
  await expect(date).not.toHaveValue(marked)

  // The phone closes the page overnight. The marks can also be given up, for example because the day can no longer be
  // saved.
  await pick(page, 'Abhay Desai', 'Leave')
  // A file of the same origin without the app: the app is closed while the night passes, but its
  // storage remains.
  await page.goto('/logo.svg')
  await page.clock.fastForward('24:00:00')
  await page.goto('/teacher-attendance')
  await press(page, 'Show marks')
  await press(page, 'Discard marks')
  await press(page, 'Discard')
  await expect(page.getByRole('button', { name: 'Status of Abhay Desai' })).toHaveText('Mark…')
  await expect(page.getByRole('button', { name: 'Show marks' })).toHaveCount(0)
})

test('saved marks no longer count as unsaved, even before the page has loaded them again', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', `/teacher-attendance?date=${addDays(today(), -400)}`)
  await press(page, 'All present')
  // The save really reaches the server. Before the page learns of it, later reads are held back
  // and stay so, which leaves the page unable to load the saved marks again.
  await page.route('**/staff-attendance/day', async (route) => {
    const response = await route.fetch()
    await holdBack(page, '**/staff-attendance?*')
    await route.fulfill({ response })
  })
  await press(page, 'Save draft')
  await expect(page.getByText('Teacher attendance saved')).toBeVisible()
  // The next page after this one has closed would see the same.
  const next = await page.context().newPage()
  await next.goto('/teacher-attendance')
  // Wait until the day has loaded, since "Show marks" would also be missing on a page that is
  // still empty.
  await expect(next.getByRole('button', { name: 'Status of Abhay Desai' })).toBeVisible()
  await expect(next.getByRole('button', { name: 'Show marks' })).toHaveCount(0)
})
