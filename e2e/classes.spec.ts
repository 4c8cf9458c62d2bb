/*
 * Covers the life of a class section: creating it, filling it with teachers and a student, and
 * deleting it. In the first test the enrolled student must prevent the deletion, and in the second
 * an empty section must disappear. Both tests create their own sections and look them up by the
 * names that the application has normalised.
 */
import { expect, type Page } from '@playwright/test'
import { choose, expectAccessible, press, rowOf, test } from './support.ts'

/**
 * Matches any list item that contains the text, so the name has to be specific enough to hit one
 * card.
 */
const card = (page: Page, name: string) => page.getByRole('listitem').filter({ hasText: name })

test('a class gets a new section with its teachers and a student, and keeps it while somebody is enrolled', async ({
  openAs,
}) => {
  const page = await openAs('vidya.hegde', '/classes')
  await expect(card(page, 'Class 3 · Sec A')).toContainText('40 / 50')
  await expectAccessible(page)

  await press(page, 'New Class')
  const dialog = page.getByRole('dialog')
  await dialog.getByLabel('Class name').fill('3')
  // Neither "3" nor "a" is written as on the existing card, yet the form must recognise them as
  // Class 3, Sec A.
  await dialog.getByLabel('Section name').fill('a')
  await expect(dialog.getByRole('alert')).toContainText('This class and section already exists')
  await expect(dialog.getByRole('button', { name: 'Create' })).toBeDisabled()
  await dialog.getByLabel('Section name').fill('k')
  // No class teacher is selected by default.
  await dialog.getByLabel('Class teacher').focus()
  await expect(dialog.getByLabel('Class teacher')).toHaveText('No class teacher yet')
  // The form has completed the "3" that was typed.
  await expect(dialog.getByLabel('Class name')).toHaveValue('Class 3')
  await press(page, 'Create')
  await expect(page.getByText('Class section created')).toBeVisible()

  await page.getByRole('link', { name: 'View class Class 3 · Sec K' }).click()
  await expect(page.getByText('No students enrolled in this section yet.')).toBeVisible()
  await press(page, 'Edit section')
  await dialog.getByRole('textbox', { name: 'Room' }).fill('Block C-7')
  await choose(dialog, 'Class teacher (homeroom)', 'Harini Kulkarni')
  const [request] = await Promise.all([page.waitForRequest((sent) => sent.method() === 'PATCH'), press(page, 'Save')])
  // Only the two edited fields are sent. Comparing lists also fixes their order.
  expect(Object.keys(request.postDataJSON())).toEqual(['room', 'class_teacher_id'])
  await expect(page.getByRole('definition').filter({ hasText: 'Harini Kulkarni' })).toBeVisible()

  await press(page, 'Assign teacher')
  await choose(dialog, /^Teacher/, 'Isha Shetty · EMP-017')
  await choose(dialog, 'Subject', /^Hindi/)
  await press(page, 'Assign')
  await expect(page.getByText('Hindi · Isha Shetty')).toBeVisible()

  await press(page, 'Add student')
  // Students without a class are found by "—": those of last year's final class.
  await dialog.getByRole('combobox').fill('—')
  const graduates = page.getByRole('option', { name: '· —' })
  const graduate = await graduates.first().innerText()
  // The option joins several details with dots, and the name comes first.
  const student = graduate.split(' · ')[0]!
  // Filtering by the whole text picks the option that was read above, even if another student has
  // the same name.
  await graduates.filter({ hasText: graduate }).first().click()
  // The section is still empty, so the form proposes the first number.
  await expect(dialog.getByLabel('Roll number')).toHaveValue('1')
  await press(page, 'Enroll')
  await expect(rowOf(page, student)).toBeVisible()
  await expectAccessible(page)

  await press(page, 'Delete section')
  // The first press opens the confirmation and this one confirms it. The section is kept because
  // of the student enrolled above, and the dialog stays open until it is cancelled.
  await press(page, 'Delete')
  await expect(page.getByText('This section still has active enrollments')).toBeVisible()
  await dialog.getByRole('button', { name: 'Cancel' }).click()
  await page.getByRole('link', { name: 'Back to classes' }).click()
  await expect(card(page, 'Class 3 · Sec K')).toContainText('1 / 50')
})

test('an empty section goes for good', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/classes')
  await press(page, 'New Class')
  await page.getByLabel('Class name').fill('Playgroup')
  await page.getByLabel('Section name').fill('Mint')
  await press(page, 'Create')
  // Section names are turned into capitals, so "Mint" is found as "MINT".
  await page.getByRole('link', { name: 'View class Playgroup · Sec MINT' }).press('Enter')
  await press(page, 'Delete section')
  await press(page, 'Delete')
  await expect(page).toHaveURL('/classes')
  // Wait for a card that is certainly there. Otherwise the count of 0 below would also pass while
  // the list is still loading.
  await expect(card(page, 'Class 3 · Sec A')).toBeVisible()
  await expect(card(page, 'Playgroup')).toHaveCount(0)
})
