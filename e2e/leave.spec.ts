/*
 * Decides two pending leave requests as the office, accepting one and rejecting the other, and
 * then finds the note in the rejected list. Each decision removes a row, so the count of waiting
 * rows shows what has been decided.
 */
import { expect } from '@playwright/test'
import { expectAccessible, test } from './support.ts'

test('the office accepts one request of leave and rejects the next with a note', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/leave?status=pending')
  const waiting = page.getByRole('row').filter({ has: page.getByRole('button', { name: 'Accept' }) })
  await expect(waiting).toHaveCount(2)
  await expectAccessible(page)

  // A second tap must not accept the request that moves up, however late the first is answered.
  const accept = waiting.first().getByRole('button', { name: 'Accept' })
  await accept.evaluate((button) => {
    const { x, y } = button.getBoundingClientRect()
    // The observer runs this when rows leave or enter the table. It clicks just inside the corner
    // where the old button was, and thus hits whatever has moved there.
    const tapAgain = () => {
      const next = document.elementFromPoint(x + 9, y + 9)?.closest('button')
      next?.click()
    }
    new MutationObserver(tapAgain).observe(button.closest('tbody')!, { childList: true })
  })
  await accept.click()
  await expect(page.getByText('Leave accepted')).toBeVisible()
  // One request left means that the second tap has accepted nothing.
  await expect(waiting).toHaveCount(1)

  await waiting.getByRole('button', { name: 'Reject' }).click()
  await page.getByLabel('Description').fill('Please ask again in January.')
  await page.getByRole('button', { name: 'Reject with note' }).click()
  await expect(page.getByText('No leave requests match your filters.')).toBeVisible()

  await page.goto('/leave?status=rejected')
  await expect(page.getByText('Rejected · Please ask again in January.')).toBeVisible()
})
