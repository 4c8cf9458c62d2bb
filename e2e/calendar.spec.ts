/*
 * Checks the school calendar from the year view down to a single day and back. One date is added
 * as an event, turned into a holiday and deleted, while the number of working days shows whether
 * it counts.
 */
import { expect } from '@playwright/test'
import { choose, expectAccessible, press, test } from './support.ts'

test('a year at a glance leads to a day, where the office adds a date, changes it and takes it back', async ({
  openAs,
}) => {
  const page = await openAs('vidya.hegde', '/calendar?date=2031')
  const dialog = page.getByRole('dialog')
  // The year has 365 days. Taking off 52, 12, 1 and 5, since the sixth festival falls on a Sunday
  // already counted, leaves 295.
  const workingDays = page.locator('.tv-kpi-card', { hasText: 'Working days' })
  // 52 Sundays, 12 second Saturdays, Good Friday and six festivals, of which Republic Day is a Sunday.
  await expect(workingDays).toContainText('295')
  await expect(page.getByText('Without an automatic date in 2031: Ugadi')).toBeVisible()
  await expectAccessible(page)

  await page.getByRole('link', { name: /^May/ }).click()
  await page.getByRole('button', { name: /14 May/ }).click()
  await dialog.getByLabel('Title').fill('Sports day')
  await choose(dialog, 'Category', 'Event')
  await dialog.getByLabel('From').fill('13:30')
  await expectAccessible(page)
  await press(page, 'Save')
  await expect(page.getByText('Calendar date added')).toBeVisible()
  const entry = page.getByRole('listitem').filter({ hasText: 'Sports day' })
  await expect(entry).toContainText('1:30 PM')
  await expectAccessible(page)

  await entry.getByRole('button', { name: 'Edit' }).click()
  await choose(dialog, 'Category', 'Holiday')
  await press(page, 'Save')
  await expect(entry).toContainText('Holiday')
  // As a holiday the entry no longer shows the time that it had as an event.
  await expect(entry).not.toContainText('PM')
  // 14 May was a working day before, so the holiday lowers 295 by one.
  await expect(workingDays).toContainText('294')

  await entry.getByRole('button', { name: 'Edit' }).click()
  await press(page, 'Delete')
  await expect(page.getByText('Calendar date removed')).toBeVisible()
  await expect(entry).toHaveCount(0)
  // Back in the year view, the month must no longer count the deleted date.
  await page.goBack()
  await expect(page.getByRole('link', { name: /^May/ })).toContainText('5 dates')
})
