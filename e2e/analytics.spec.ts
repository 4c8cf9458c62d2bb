import { expect } from '@playwright/test'
import { expectAccessible, test } from './support.ts'

test('the principal reads the figures of the year, then those of the last months', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/analytics')
  // Those who can't see a chart read its figures.
  await expect(page.getByRole('table')).toHaveCount(12)
  await expectAccessible(page)

  const attendance = page.getByRole('table', { name: 'Attendance trend' })
  await expect(attendance.getByRole('row')).toHaveCount(13)
  await expect(attendance.getByRole('row', { name: /%$/ }).first()).toBeAttached()

  await page.getByRole('tab', { name: 'Last 4 months' }).click()
  await expect(attendance.getByRole('row')).toHaveCount(5)
  await page.reload()
  await expect(attendance.getByRole('row')).toHaveCount(5)

  // A figure leads to what it counts.
  await page.getByRole('link', { name: /^Pending leave/ }).click()
  await expect(page).toHaveURL('/leave?status=pending')
})
