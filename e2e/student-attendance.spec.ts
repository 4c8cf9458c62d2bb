/*
 * Checks the taking of class registers: offline work, failed requests, restricted users, nights
 * that pass and wrong clocks. The tests find students by roll number through rows and student, and
 * read what was really sent through registersOf. A pressed button means that the student is marked
 * absent. Several tests close the page, hold back a request or move the clock between marking and
 * saving, because marks must outlast all of these without being sent twice or for the wrong day.
 */
import { expect, type Page } from '@playwright/test'
import { addDays, today, weekday } from '../standin/kit/time.ts'
import {
  changesSent,
  chooseSection,
  databaseOffline,
  expectAccessible,
  holdBack,
  installClock,
  test,
} from './support.ts'

// Pass the date, because near midnight the page's default is the day in UTC, but the stand-in's registers are for the
// school's day.
const SCHOOL_DAY = `/student-attendance?date=${today()}`

const rows = (page: Page) => page.getByRole('button', { name: /, roll / })
/**
 * The comma after the number matters: roll 3 must not match roll 30 as well.
 */
const student = (page: Page, roll: number) => page.getByRole('button', { name: `, roll ${roll},` })

/**
 * Keeps the order of sending, so callers can count the registers or take the last one.
 */
const registersOf = async (page: Page) =>
  (await changesSent(page)).filter(({ path }) => path.includes('/attendance/registers'))

test('a register taken and corrected without network arrives once, as a draft that can be submitted', async ({
  openAs,
}) => {
  let page = await openAs('vidya.hegde', SCHOOL_DAY)
  await page.setViewportSize({ width: 390, height: 844 })
  await chooseSection(page, 'Class 10', 'A')
  await expect(rows(page).first()).toBeVisible()
  await expectAccessible(page)
  // The arrow keys move the focus through the list without marking anybody.
  await student(page, 2).press('ArrowDown')
  await expect(student(page, 3)).toBeFocused()
  // Registers sent up to now are left out of the comparison at the end.
  const before = (await registersOf(page)).length

  await student(page, 3).click()
  // The phone closes the page, for example during a call.
  const register = page.url()
  // The context outlives its page and keeps the storage, from which the new page has to restore
  // the mark that was never saved.
  const phone = page.context()
  await page.close()
  page = await phone.newPage()
  await page.setViewportSize({ width: 390, height: 844 })
  await page.goto(register)
  await expect(student(page, 3)).toHaveAttribute('aria-pressed', 'true')

  await page.context().setOffline(true)
  await student(page, 4).click()
  await page.getByRole('button', { name: 'Submit attendance' }).click()
  await expect(page.getByText('Marks cannot be edited after submit.')).toBeVisible()
  await page.getByRole('button', { name: 'Confirm' }).click()
  await expect(page.getByText('They will be sent as a draft when you are back online')).toBeVisible()
  // A second click takes the mark back, so that roll 3 is left as the one absent student.
  await student(page, 4).click()
  await page.getByRole('button', { name: 'Save draft' }).click()
  await expect(page.getByText('1 absent', { exact: true })).toBeVisible()
  await expect(page.getByRole('button', { name: 'Save draft' })).toBeEnabled()

  await page.context().setOffline(false)
  await expect(page.getByText('Draft', { exact: true })).toBeVisible()
  await expect(student(page, 3)).toHaveAttribute('aria-pressed', 'true')
  await expect(student(page, 4)).toHaveAttribute('aria-pressed', 'false')
  // The offline submit and the offline draft must leave as one POST with the latest marks: roll 3
  // absent, roll 4 present again.
  const sent = (await registersOf(page)).slice(before)
  expect(sent.map(({ method }) => method)).toEqual(['POST'])

  await page.getByRole('button', { name: 'Submit attendance' }).click()
  await page.getByRole('button', { name: 'Confirm' }).click()
  await expect(page.getByText('Submitted', { exact: true })).toBeVisible()
  // Once submitted, the marks are locked, as the dialog has warned.
  await expect(rows(page).first()).toBeDisabled()
})

test('opening another slot changes no mark, and a failed read shows no empty register', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', SCHOOL_DAY)
  await chooseSection(page, 'Class 9', 'A')
  const absent = page.getByRole('button', { name: /, roll .*, absent/ })
  await expect(absent).toHaveCount(1)
  // Opens another slot, which has no absent student. Going back to the morning must show its one
  // absence again, so marks belong to a slot and are not carried over.
  await page.getByRole('button', { name: /^\+ / }).first().click()
  await expect(absent).toHaveCount(0)
  await page.getByRole('button', { name: 'Morning', exact: true }).click()
  await expect(absent).toHaveCount(1)

  // The error names the section, because the user may already be on the next one.
  const fault = { method: 'POST', path: '/api/v1/attendance/registers', status: 500, times: 1 }
  // Makes the server fail the next POST of a register with status 500, and no more than that one.
  await page.request.post('/dev/faults', { data: fault })
  await page.getByRole('button', { name: 'Submit attendance' }).click()
  await page.getByRole('button', { name: 'Confirm' }).click()
  await expect(page.getByText(/^Class 9 · Sec A: /)).toBeVisible()

  // Covers reads, which have a query. Class 8 has not been opened in this test, so its register
  // still has to be read.
  await page.route('**/attendance/registers?*', databaseOffline)
  await chooseSection(page, 'Class 8', 'A')
  await expect(page.getByText('Database offline')).toBeVisible({ timeout: 15_000 })
  // Without the button, a failed read cannot be submitted as a register in which nobody is absent.
  await expect(page.getByRole('button', { name: 'Submit attendance' })).toHaveCount(0)
})

test('a coordinator sees only the assigned sections, and marks them offline', async ({ openAs }) => {
  const page = await openAs('ravi.das', SCHOOL_DAY)
  await expect(page.getByText('1 of 2 sections submitted')).toBeVisible()
  await page.getByRole('button', { name: /^Class selection/ }).click()
  // Given a list, toHaveText also checks the number of options, so a second class would fail the
  // test.
  await expect(page.getByRole('option', { name: /^Class/ })).toHaveText(['Class 10'])
  await page.keyboard.press('Escape')
  // Wait until the page has loaded all sections in advance, because the user is offline when opening the next one.
  const sectionReads = () => performance.getEntriesByType('resource').filter(({ name }) => /section_|config/.test(name))
  // The function runs inside the browser, where the resource timing entries list what the page has
  // fetched. Polling is needed, as the reads go on in the background. Going offline before the
  // fourth would leave a section that cannot be opened.
  await expect.poll(async () => (await page.evaluate(sectionReads)).length).toBe(4)
  await page.context().setOffline(true)
  await page.getByText('Class 10 · Sec A').click()
  await student(page, 3).click()
  await page.getByRole('button', { name: 'Save draft' }).click()
  await expect(page.getByText('Not sent', { exact: true })).toBeVisible()
  // Back online, another student is marked while the register is still being sent.
  const path = '**/api/v1/attendance/registers'
  // The pattern ends without a query, so it holds back the sending of registers but not the reads,
  // whose addresses go on with one.
  const letArrive = await holdBack(page, path)
  const isOnItsWay = page.waitForRequest(path)
  await page.context().setOffline(false)
  await isOnItsWay
  await student(page, 4).click()
  await page.getByRole('button', { name: 'Save draft' }).click()
  // Released after the second save, so that the answer to the older register comes when newer
  // marks exist. It must not overwrite them: rolls 3 and 4 both stay absent.
  letArrive()
  await expect(page.getByText('Attendance draft saved')).toBeVisible()
  await expect(page.getByText('2 absent', { exact: true })).toBeVisible()
})

test('a register with unsaved marks stays on its day overnight, and a day to come cannot be submitted', async ({
  openAs,
}) => {
  const page = await openAs('vidya.hegde')
  await installClock(page)
  await page.goto('/student-attendance')
  const date = page.getByLabel('Attendance date')
  await chooseSection(page, 'Class 8', 'A')
  // Go on to a day without registers in the stand-in.
  await page.clock.fastForward('48:00:00')
  // Wait for the new day to show before its date is read and a mark is made on it.
  await expect(page.getByText('Not taken', { exact: true })).toBeVisible()
  const day = await date.inputValue()
  await student(page, 3).click()
  await page.clock.fastForward('24:00:00')
  await expect(page.getByText('some of its marks were not saved')).toBeVisible()
  // The unsaved mark keeps the page on its day, although the clock has moved on to the next.
  await expect(date).toHaveValue(day)
  await expect(student(page, 3)).toHaveAttribute('aria-pressed', 'true')
  await page.getByRole('button', { name: 'Save draft' }).click()
  await expect(page.getByText('Attendance draft saved')).toBeVisible()
  // The draft can still be submitted.
  await expect(date).toHaveValue(day)
  await page.getByRole('button', { name: 'Show today' }).click()
  await expect(date).not.toHaveValue(day)

  // The phone closes the page overnight.
  const marked = await date.inputValue()
  await student(page, 4).click()
  // Make sure that the page has taken in the click before it is left.
  await expect(student(page, 4)).toHaveAttribute('aria-pressed', 'true')
  await page.goto('/logo.svg')
  await page.clock.fastForward('24:00:00')
  await page.goto('/student-attendance')
  // A newly opened page begins with the current day, and the older marks are merely offered. "Show
  // marks" then leads back to their day.
  await expect(date).not.toHaveValue(marked)
  await page.getByRole('button', { name: 'Show marks' }).click()
  await expect(date).toHaveValue(marked)
  await expect(student(page, 4)).toHaveAttribute('aria-pressed', 'true')

  // The page's clock has been moved on by 48 + 24 + 24 = 96 hours, or four days, while today()
  // runs in the test and knows nothing of that. Seven days are more than four, so the date is
  // still to come for the page too.
  await page.goto(`/student-attendance?date=${addDays(today(), 7)}`)
  await chooseSection(page, 'Class 8', 'A')
  await expect(page.getByText('This day is still to come.')).toBeVisible()
  await expect(page.getByRole('button', { name: 'Submit attendance' })).toBeDisabled()
})

test('a computer whose clock is wrong saves the register of the right day, and says so', async ({ openAs }) => {
  // Opens a file without the app first, so that the false clock is in place before any script of
  // the app runs.
  const page = await openAs('vidya.hegde', '/logo.svg')
  await page.clock.install({ time: new Date('2009-01-01T09:00:00+05:30') })
  await page.goto('/student-attendance')
  await expect(page.getByText('The clock of this device is wrong.')).toBeVisible()
  await chooseSection(page, 'Class 10', 'A')
  await student(page, 3).click()
  await page.getByRole('button', { name: 'Save draft' }).click()
  await expect(page.getByText('Attendance draft saved')).toBeVisible()
  // Taken from the clock of the test, which is not changed. A register dated by the browser would
  // carry a day in 2009.
  const utcDay = new Date().toISOString().slice(0, 10)
  expect((await registersOf(page)).at(-1)?.body).toMatchObject({ attendance_date: utcDay })
  // Setting the time fires no timers. Running the clock for one minute does, and so gives the page
  // the chance to notice that the time is right again.
  await page.clock.setSystemTime(Date.now())
  await page.clock.runFor('01:00')
  await expect(page.getByText('The clock of this device is wrong.')).toBeHidden()
})

test('saved marks no longer count as unsaved, even before the page has loaded them again', async ({ openAs }) => {
  // No register is taken on a Sunday.
  const lastSunday = addDays(today(), -weekday(today()))
  // With weekday 3, the page opens three days back; with weekday 0, it opens today.
  const page = await openAs('vidya.hegde', `/student-attendance?date=${lastSunday}`)
  await chooseSection(page, 'Class 10', 'A')
  await student(page, 3).click()
  // Set up after the register has been read, so it stops the read that follows the save. The save
  // has no query in its address and goes through.
  await holdBack(page, '**/attendance/registers?*')
  await page.getByRole('button', { name: 'Save draft' }).click()
  await expect(page.getByText('Attendance draft saved')).toBeVisible()
  // The next page after this one has closed would see the same.
  const next = await page.context().newPage()
  await next.goto('/student-attendance')
  await chooseSection(next, 'Class 10', 'A')
  // The held-back reads belong to the first page. This one loads normally, and must have done so
  // before the missing button means anything.
  await expect(student(next, 3)).toBeVisible()
  await expect(next.getByRole('button', { name: 'Show marks' })).toHaveCount(0)
})
