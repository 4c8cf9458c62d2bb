/*
 * Checks the office's view of class diaries: the notice about teachers without a diary, the list
 * of days with its drafts at the end, and the dialog of a single day.
 */
import { expect } from '@playwright/test'
import { databaseOffline, expectAccessible, press, test } from './support.ts'

test('the office reads what teachers submitted, and finds the drafts at the end', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/calendar')
  // The route is set while the calendar is open, so that the very first load of the diary page
  // already meets the failure.
  await page.route(/diary\?.*submitted=true/, databaseOffline)
  await page.goto('/diary')
  await expect(page.getByText('Teachers without a diary yesterday could not be loaded.')).toBeVisible()
  await expectAccessible(page)
  // The fault has to go before the retry, or "Try again" would fail as well.
  await page.unroute(/diary\?.*submitted=true/)
  await press(page, 'Try again')
  await expect(page.getByText(/\d+ teachers? without a diary yesterday/)).toBeVisible()

  const [rows, dialog] = [page.locator('tbody [data-row]'), page.getByRole('dialog')]
  await expect(page.getByText('1 draft', { exact: true })).toBeVisible()
  await expect(rows.first()).toContainText('submitted')
  await expectAccessible(page)

  // Picks a day by its cell that reads exactly 0, and opens it from the keyboard.
  await rows.filter({ has: page.getByRole('cell', { name: '0', exact: true }) }).press('Enter')
  await expect(dialog).toContainText('Diary day has no entry rows.')
  await page.keyboard.press('Escape')
  await expect(dialog).toHaveCount(0)

  // Drafts come after the submitted days, so the table is scrolled down before its last row is
  // read.
  await page.getByRole('region', { name: 'Diary days' }).evaluate((table) => table.scrollTo(0, table.scrollHeight))
  await expect(rows.last()).toContainText('draft')
  await rows.filter({ hasText: 'draft' }).getByRole('button', { name: 'View' }).click()
  await expect(dialog).toHaveAccessibleDescription(/ · Draft$/)
  await expect(dialog.getByRole('listitem').first()).toBeVisible()
  await expectAccessible(page)
})
