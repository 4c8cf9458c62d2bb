import { expect } from '@playwright/test'
import { signIn } from '../scripts/sign-in.mjs'
import {
  activateNextYear,
  changesSent,
  choose,
  holdBack,
  keptOnDevice,
  press,
  serviceOf,
  sessionOver,
  test,
} from './support.ts'

// A form stays open while a colleague activates the next academic year, or while the session ends.

test('an exam planned before the year changed keeps its text, and needs a class of the new year', async ({
  openAs,
}) => {
  const page = await openAs('vidya.hegde', '/exams')
  await press(page, 'Create exam')
  const dialog = page.getByRole('dialog').first()
  await dialog.getByLabel('Exam name').fill('Mock exam')
  await dialog.getByLabel('Start date').fill('2032-01-24')
  await dialog.getByRole('checkbox', { name: 'English', exact: true }).check()
  await activateNextYear(page)

  // The year must not change unnoticed when the form is restored, because the classes belong to it.
  page.on('dialog', (question) => void question.accept())
  await page.reload()
  await press(page, 'Create exam')
  await press(page, 'Preview')
  await press(page, 'Save as draft')
  await expect(page.getByText('Go back and choose the year and the classes again.')).toBeVisible()
  await press(page, 'Back')
  await expect(dialog.getByLabel('Exam name')).toHaveValue('Mock exam')
  await choose(dialog, /^Academic year/, /\(active\)/)
  await press(page, 'Preview')
  await expect(dialog.getByText('Select at least one class · section').first()).toBeVisible()
  await dialog.getByRole('radio', { name: 'All classes' }).click()
  await press(page, 'Preview')
  await press(page, 'Save as draft')
  await expect(page.getByText(/^Exam created as draft/)).toBeVisible()

  const { get, instituteId } = await serviceOf(page)
  const [year] = await get(`/academic-years?institute_id=${instituteId}&status=active`)
  const sent = (await changesSent(page)).filter(({ path }) => path.endsWith('/exams'))
  expect(sent.map(({ body }) => body)).toMatchObject([{ academic_year_id: year.id }])
})

test('an announcement to a class of the closed year is not published', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/announcements')
  await press(page, 'New announcement')
  const dialog = page.getByRole('dialog')
  await dialog.getByLabel('Title').fill('Bring your books')
  await choose(dialog, 'Visibility', 'Classes')
  const chooseClass = async () => {
    await dialog.getByRole('combobox').fill('Class 10 · Sec A')
    await page.getByRole('option', { name: 'Class 10 · Sec A', exact: true }).click()
  }
  await chooseClass()
  await activateNextYear(page)
  await press(page, 'Publish now')
  await expect(page.getByText('Check the class, then try again.')).toBeVisible()
  await chooseClass()
  await press(page, 'Publish now')
  await expect(page.getByText('"Bring your books" published immediately')).toBeVisible()
})

test('a teacher chosen in the timetable of the closed year is not assigned', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/timetable')
  await page.getByRole('link', { name: 'Class 10 · Sec A' }).click()
  await page.getByText('Subject ↔ teacher map').click()
  await activateNextYear(page)
  await choose(page, /^Art/, 'Isha Reddy')
  await expect(page.getByText('Open the section of the new year instead.')).toBeVisible()
  await expect(page.getByText('Subject ↔ teacher map')).toHaveCount(0)
  expect((await changesSent(page)).filter(({ path }) => path.endsWith('/assignments'))).toEqual([])
})

test('a file checked against the closed year is checked again before its classes are created', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/students')
  await press(page, 'Bulk Import')
  const dialog = page.getByRole('dialog', { name: 'Bulk import students' })
  const rows = [
    'first_name,surname,class,section,parent_name,address,parent_phone,gender',
    'Ila,Zutshi,Class 1,A,Aabha Zutshi,4 Temple Road,9845012345,Female',
  ]
  const file = { name: 'new.csv', mimeType: 'text/csv', buffer: Buffer.from(rows.join('\n')) }
  await dialog.getByLabel(/template · up to/).setInputFiles(file)
  await expect(dialog.getByText('Ready to import')).toBeVisible()
  await activateNextYear(page)

  const importIt = dialog.getByRole('button', { name: /^Import 1 Student/ })
  await importIt.click()
  await expect(page.getByText('Check the file again, then import it.')).toBeVisible()
  await expect(dialog.getByText(/Class 1 with section A/)).toBeVisible()
  expect((await changesSent(page)).filter(({ path }) => path.endsWith('/classes'))).toEqual([])
  await importIt.click()
  await expect(page.getByText(/^1 created · 1 enrolled/)).toBeVisible()
})

test('a student enrolled as the session ends is in the class after the next sign-in', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/enrollments')
  await press(page, 'Enroll student')
  await page.getByPlaceholder('Search name, class').fill('—')
  await page.getByRole('option', { name: '· —' }).first().click()
  await choose(page.getByRole('dialog'), 'Section', 'Class 12 · Sec B')
  await expect(page.getByLabel('Roll number')).not.toHaveValue('')

  await page.context().route(/\/(api|auth)\/v1\//, sessionOver)
  const answerYears = await holdBack(page, '**/api/v1/academic-years?*', sessionOver)
  await press(page, 'Enroll')
  // A request in another window ends the session, while the form still reads the years.
  const otherWindow = await page.context().newPage()
  await otherWindow.goto('/students')
  await expect(page).toHaveURL('/welcome')
  answerYears()
  await expect.poll(() => keptOnDevice(page)).toContain('POST /api/v1/enrollments')
  await otherWindow.close()
  await page.context().unrouteAll()
  await page.unrouteAll()
  await signIn(page, 'vidya.hegde')
  await page.goto('/enrollments')
  await expect
    .poll(async () => (await changesSent(page)).filter(({ path }) => path.endsWith('/enrollments')))
    .toHaveLength(1)
})
