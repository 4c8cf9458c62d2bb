/*
 * Checks the page of a single student: editing, deleting, leaving with unsaved changes, and
 * errors. The tests reach a student through a row of the list, so that the way back to the same
 * search is covered too. Requests are caught, left unanswered or held back, because the risky
 * moments lie between a click and its answer. The pattern for these requests ends in 36 hex digits
 * and dashes, the length of a UUID, so it matches one student and not the list.
 */
import { expect } from '@playwright/test'
import { databaseOffline, expectAccessible, holdBack, test } from './support.ts'

test('a profile is corrected, and then goes to the recycle bin', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/students?q=NE-0745')
  await page.getByRole('row', { name: /NE-0745/ }).click()
  await expect(page.getByText('Primary')).toBeVisible()
  await expectAccessible(page)

  await page.getByRole('button', { name: 'Edit' }).click()
  await expectAccessible(page)
  await page.getByLabel('First name').fill('Abhayankar')
  // An emptied date is allowed and is sent as null, not as an empty string.
  await page.getByLabel('Date of birth').fill('')
  // A lone space counts as empty, so the required address is refused. The form then moves the
  // focus to the field and ties the error to it for screen readers.
  await page.getByLabel('Address').fill(' ')
  await page.getByRole('button', { name: 'Save' }).click()
  await expect(page.getByLabel('Address')).toBeFocused()
  await expect(page.getByLabel('Address')).toHaveAccessibleDescription('Address is required.')
  await page.getByLabel('Address').fill('4 Temple Road')
  // Created before the click, since the request leaves at once.
  const change = page.waitForRequest((request) => request.method() === 'PATCH')
  await page.getByRole('button', { name: 'Save' }).click()
  // Only changed fields are sent, so that a colleague's changes are kept.
  expect((await change).postDataJSON()).toEqual({
    first_name: 'Abhayankar',
    date_of_birth: null,
    address: '4 Temple Road',
  })
  await expect(page.getByText('Student updated')).toBeVisible()
  // Looks for a definition, so the new address has to be in the read-only view and not just in the
  // input.
  await expect(page.getByRole('definition').filter({ hasText: '4 Temple Road' })).toBeVisible()

  await page.getByRole('button', { name: 'Delete' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Delete student' }).click()
  // The search that led to the student is still in the address after the deletion.
  await expect(page).toHaveURL('/students?q=NE-0745')
  await expect(page.getByText('Student deleted')).toBeVisible()
})

test('leaving the page needs a confirmation until the changes are saved', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/students?q=NE-0746')
  await page.getByRole('row', { name: /NE-0746/ }).click()
  await page.getByRole('button', { name: 'Edit' }).click()
  await page.getByLabel('House').fill('Peepal')
  // Cancelling and going back both have to ask first. Each question is answered with staying, so
  // the change is still there to be saved.
  await page.getByRole('button', { name: 'Cancel' }).click()
  await page.getByRole('button', { name: 'Keep editing' }).click()
  await page.goBack()
  await page.getByRole('button', { name: 'Stay' }).click()

  // Leave the page while it is still reloading the record.
  await page.route(/api\/v1\/students\/[\da-f-]{36}$/, (route) =>
    route.request().method() === 'GET' ? undefined : route.continue(),
  )
  // The PATCH goes through the route above, but the GET that follows gets no answer, as the
  // handler returns without continuing it. The page is thus saved but not yet reloaded.
  await page.getByRole('button', { name: 'Save' }).click()
  await expect(page.getByText('Student updated')).toBeVisible()
  await page.getByRole('link', { name: 'Back to students' }).click()
  await expect(page.getByRole('row', { name: /NE-0746/ })).toBeVisible()
  await expect(page).toHaveURL('/students?q=NE-0746')
  // Saved changes need no confirmation, even if the old record is still the one loaded.
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('a page never shows one student under the URL of another', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/students')
  const rows = page.getByRole('region', { name: 'Students' }).getByRole('row')
  // Row 0 is the header, so this is the first student. The form is opened and left, to see whether
  // anything of it turns up for the next student.
  await rows.nth(1).click()
  await page.getByRole('button', { name: 'Edit' }).click()
  await page.getByRole('link', { name: 'Back to students' }).click()

  const answer = await holdBack(page, /api\/v1\/students\/[\da-f-]{36}$/)
  await rows.nth(2).click()
  await expect(page.getByText('Loading student profile…')).toBeVisible()
  // While the second student is loading, buttons of the first one would act on the wrong record.
  await expect(page.getByRole('button', { name: /Edit|Save|Delete/ })).toHaveCount(0)
  answer()
  await expect(page.getByRole('button', { name: 'Edit' })).toBeVisible()
})

test('a page without a student says why', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/students/abc')
  await expect(page.getByText('Student id must be a valid UUID.')).toBeVisible()

  // The id opened next has the form of a UUID, so it passes the check that stopped "abc", and the
  // request is made and fails.
  await page.route(/api\/v1\/students\/[\da-f-]{36}$/, databaseOffline)
  await page.goto('/students/2e62978c-74c2-5eb7-aa02-401d980f16f4')
  await expect(page.getByText('Database offline')).toBeVisible()
})
