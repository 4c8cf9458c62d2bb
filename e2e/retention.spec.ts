/*
 * Checks that a selected retention review can only be decided while the status filter shows it,
 * and that the decision needs an adequate reason.
 */
import { expect } from '@playwright/test'
import { choose, rowOf, test } from './support.ts'

test('a decision only applies to reviews on the screen', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/academic-management?view=retention')
  const filter = (status: string) => choose(page, 'Status filter', status)
  const record = page.getByRole('button', { name: 'Record decision' })
  const review = rowOf(page, 'Deletion approved')
  await review.getByRole('radio').check()
  await expect(record).toBeEnabled()
  await page.getByLabel('Reason').fill('No')

  await filter('Review eligible')
  await expect(review).toHaveCount(0)
  await expect(record).toBeDisabled()
  await filter('All')
  // The filter hides the selection but does not drop it: the radio button is checked again without
  // another click.
  await expect(review.getByRole('radio')).toBeChecked()

  await record.click()
  await expect(page.getByText('Provide a decision reason')).toBeVisible()
  // The refused attempt keeps the review selected, so only the reason is filled in again.
  await page.getByLabel('Reason').fill('Asked for by the former student')
  await record.click()
  await expect(page.getByText('Retention decision recorded')).toBeVisible()
  await expect(review).toHaveCount(0)
})
