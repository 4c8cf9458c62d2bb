/*
 * Tests the settings view of academic management in the browser. The first test holds an answer
 * back to look at the page before and after a failed save. The second saves attendance rules for a
 * single class and reads the result from the history.
 */
import { expect } from '@playwright/test'
import { databaseOffline, expectAccessible, holdBack, test } from './support.ts'

test('the promotion workflow moves at once, and back when it is not saved', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/academic-management?view=settings')
  const before = page.getByRole('radio', { name: 'Promote Before' })
  const after = page.getByRole('radio', { name: 'Promote After' })
  await expect(after).toBeChecked()

  // Reads go on to the service, and only the attempt to save fails. The returned function releases
  // the held answer.
  const answer = await holdBack(page, '**/settings', (route) =>
    route.request().method() === 'GET' ? route.continue() : databaseOffline(route),
  )
  await before.click()
  await expect(page.getByText('saving…')).toBeVisible()
  await expect(before).toBeChecked()
  // Up to here the save is pending, so the checks above see the new choice. Afterwards the old one
  // has to return.
  answer()
  await expect(page.getByText('Database offline')).toBeVisible()
  await expect(after).toBeChecked()
})

test('new attendance rules for one class leave those of the others in force', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/academic-management?view=settings')
  await page.getByRole('radio', { name: /^Class Teacher/ }).click()
  await expect(page.getByText('for 1 section without a class teacher: Class 9 · Sec B.')).toBeVisible()
  await page.getByRole('radio', { name: /^Class Apply/ }).click()
  await page.getByRole('button', { name: 'Save configuration' }).click()
  await expect(page.getByText('Select at least one class for Class scope.')).toBeVisible()
  await expectAccessible(page)

  await page.getByRole('checkbox', { name: 'Class 11', exact: true }).check()
  await page.getByRole('radio', { name: /^Every Period/ }).click()
  await page.getByRole('button', { name: 'Save configuration' }).click()
  const history = page.getByRole('listitem').filter({ hasText: /^Effective/ })
  const ofClass11 = history.filter({ hasText: 'Class 11 ·' })
  // An array is matched in order: an entry with "Historical" has to come before one with "Active".
  await expect(ofClass11).toContainText(['Historical', 'Active'])
  // A single text requires exactly one matching entry, so the rules for all classes must not have
  // been duplicated.
  await expect(history.filter({ hasText: 'All classes & sections' })).toContainText('Active')
})
