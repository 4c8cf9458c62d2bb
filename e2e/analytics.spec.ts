import { expect } from '@playwright/test'
import { expectAccessible, test } from './support.ts'

test('the principal reads the figures of the year, then those of the last months', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/analytics')
  // Each chart has a table for screen readers.
  await expect(page.getByRole('table')).toHaveCount(12)
  await expectAccessible(page)

  const attendance = page.getByRole('table', { name: 'Attendance trend' })
  await expect(attendance.getByRole('row')).toHaveCount(13)
  await expect(attendance.getByRole('row', { name: /%$/ }).first()).toBeAttached()

  // Where the service has no figures for one chart, the others stay.
  await page.route('**/analytics/series?*', async (route) => {
    const { data } = await (await route.fetch()).json()
    await route.fulfill({ json: { data: { ...data, studentStatus: null } } })
  })
  await page.getByRole('tab', { name: 'Last 4 months' }).click()
  await expect(page.getByText('No students to chart.')).toBeVisible()
  await expect(attendance.getByRole('row')).toHaveCount(5)
  await page.reload()
  await expect(attendance.getByRole('row')).toHaveCount(5)

  // Each figure links to the records that it counts.
  await page.getByRole('link', { name: /^Pending leave/ }).click()
  await expect(page).toHaveURL('/leave?status=pending')
})
