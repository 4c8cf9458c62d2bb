/*
 * Drives the subjects page in a browser. The first test is one long chain from creation through
 * editing, teacher assignment and the subject's own page to deletion, and each step needs the row
 * that the earlier ones left behind. `act` reaches an action through the menu of that row, and
 * `rowOf` finds the row again by its text after each change. The second test compares how the
 * student list and the subject list write the same classes.
 */
import { expect, type Page } from '@playwright/test'
import { choose, expectAccessible, press, rowOf, test } from './support.ts'

async function act(page: Page, subject: string, action: string) {
  await rowOf(page, subject).getByRole('button', { name: 'Subject actions' }).click()
  await page.getByRole('menuitem', { name: action }).click()
}

test('a new subject gets its classes, a teacher and its periods, and goes again', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/subjects')
  await expect(rowOf(page, 'Robotics')).toContainText('None assigned')
  await expectAccessible(page)

  await press(page, 'New subject')
  const dialog = page.getByRole('dialog')
  await dialog.getByLabel('Subject name').fill('Sanskrit')
  // `MTH 101` is already taken, so the lower-case spelling shows that case does not make a code
  // different. The dialog must stay open with the name kept, because only the code is typed again.
  await dialog.getByLabel('Subject code').fill('mth 101')
  await press(page, 'Create subject')
  await expect(page.getByText('subject is already exists')).toBeVisible()
  await dialog.getByLabel('Subject code').fill('SAN 101')
  await press(page, 'Create subject')
  await expect(rowOf(page, 'Sanskrit')).toContainText('Class 1')

  await act(page, 'Sanskrit', 'Edit')
  await expectAccessible(page)
  await dialog.getByLabel('Class 2', { exact: true }).check()
  await dialog.getByLabel('Class 3', { exact: true }).check()
  // The wait starts before the click, as a PATCH sent before anyone listens would be missed.
  const [request] = await Promise.all([
    page.waitForRequest((sent) => sent.method() === 'PATCH'),
    press(page, 'Save changes'),
  ])
  // Class 1 was set at creation, so two ticks make three codes. `toEqual` also fails if the edit
  // sends a field that was not changed.
  expect(request.postDataJSON()).toEqual({ applicable_class_codes: ['CLASS-1', 'CLASS-2', 'CLASS-3'] })
  await expect(rowOf(page, 'Sanskrit')).toContainText('Class 1 to 3')

  await act(page, 'Sanskrit', 'Assign teachers')
  await choose(dialog, 'Class', 'Class 3')
  await choose(dialog, 'Section', 'B')
  await choose(dialog, /^Teacher/, 'Isha Shetty · EMP-017')
  await press(page, 'Assign teacher')
  await expect(rowOf(page, 'Sanskrit')).toContainText('Isha Shetty')
  await act(page, 'Sanskrit', 'Assign teachers')
  // The locator must match a single element, so a second assignment in the dialog would fail here
  // too.
  await expect(dialog.getByRole('definition')).toHaveText('Isha Shetty')
  await expect(dialog.getByRole('term')).toHaveText('Class 3 · Sec B')
  await press(page, 'Cancel')

  await rowOf(page, 'Sanskrit').press('Enter')
  await page.getByLabel('Periods per week').fill('6')
  await press(page, 'Save subject')
  await expect(page.getByRole('definition').first()).toHaveText('6')
  await expectAccessible(page)
  await page.getByRole('link', { name: 'Back to subjects' }).click()
  // The list's edit dialog starts with the value saved on the subject's own page.
  await act(page, 'Sanskrit', 'Edit')
  await expect(dialog.getByLabel('Periods per week')).toHaveValue('6')
  await press(page, 'Cancel')

  await act(page, 'Sanskrit', 'Delete')
  await press(page, 'Delete subject')
  await expect(rowOf(page, 'Sanskrit')).toHaveCount(0)
})

test('a subject and the student list use the same class names in a college', async ({ openAs }) => {
  const page = await openAs('arjun.menon', '/students')
  await page.getByRole('main').getByRole('button', { name: 'Peepal Bank' }).click()
  await expect(rowOf(page, 'MPC · 1st Year · Sec A').first()).toBeVisible()
  await page.goto('/subjects')
  await expect(rowOf(page, 'Physics')).toContainText('MPC · 1st Year, MPC · 2nd Year')
})
