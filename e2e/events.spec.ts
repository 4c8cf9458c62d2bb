/*
 * Follows one event for a single class from the form to its cancellation. The form is sent three
 * times: without a class, with an upload that fails, and complete. It must keep its entries in
 * between, because the test does not fill them in again. The answer to the cancellation then shows
 * what was really stored.
 */
import { expect } from '@playwright/test'
import { choose, expectAccessible, test } from './support.ts'

test('an event for one class is planned with a banner, published, and called off with a reason', async ({ openAs }) => {
  const title = 'Science fair'
  const page = await openAs('vidya.hegde', '/events')
  const dialog = page.getByRole('dialog')
  const event = page.locator('.tv-event', { hasText: title })
  // The date picker is a dialog on top of the form. Taking the last dialog makes this work for the
  // picker while it is open and for the form afterwards.
  const press = (name: string) => dialog.last().getByRole('button', { name, exact: true }).click()
  await expectAccessible(page)

  await page.getByRole('button', { name: 'New Event' }).click()
  await dialog.getByLabel('Title').fill(title)
  await choose(dialog, 'Event type', 'Custom')
  await dialog.getByLabel('Custom event type').fill('Exhibition')
  await dialog.getByRole('button', { name: 'Start date and time' }).click()
  // The list scrolls to the selected hour.
  await expect(page.getByRole('option', { name: '09', exact: true, selected: true })).toBeInViewport()
  // The day is chosen from the month on show, so the test holds no fixed date that could pass.
  await press('Next month')
  await dialog.last().getByRole('group').getByRole('button', { name: '15', exact: true }).click()
  // Closes the picker alone; the form below is still needed.
  await page.keyboard.press('Escape')
  await choose(dialog, 'Audience', 'Classes')
  await press('Schedule')
  await expect(dialog.getByText('Choose the class.')).toBeVisible()
  await dialog.getByPlaceholder('Search class…').fill('7-B')
  // Enter takes the option found, so the search must have brought it up first.
  await expect(page.getByRole('option', { name: /7.*B/ })).toBeVisible()
  await page.keyboard.press('Enter')
  await choose(dialog, 'Banner', 'Upload custom')
  await dialog.getByLabel('Banner image').setInputFiles('public/logo.svg')
  await expectAccessible(page)

  // Fails one upload only, so that the next press on "Schedule" can send the same file.
  await page.route('**/assets/upload', (route) => route.abort(), { times: 1 })
  await press('Schedule')
  // Without an answer, the application looks for the file in the storage for ten seconds.
  const refusal = page.getByText('Event not saved because the banner could not be uploaded')
  await expect(refusal).toBeVisible({ timeout: 30_000 })
  await press('Schedule')
  await expect(page.getByText(`Event "${title}" scheduled`)).toBeVisible()
  await expect(event).toContainText('Class 7 · Sec B')
  await event.getByRole('button', { name: 'Publish' }).click()
  await expect(event.getByText('Draft')).toHaveCount(0)

  await event.getByRole('button', { name: 'Delete' }).click()
  await dialog.getByLabel('Cancellation reason').fill('The hall is flooded.')
  const answer = page.waitForResponse(/\/cancel$/)
  await press('Call off event')
  await expect(event).toHaveCount(0)
  // One answer proves several earlier steps: the custom type, the preselected hour 09, the banner
  // from the second upload and the reason just typed.
  expect((await (await answer).json()).data).toMatchObject({
    kind: 'custom',
    customKindLabel: 'Exhibition',
    startTime: expect.stringMatching(/^09:00/),
    bannerAssetPath: expect.stringMatching(/logo\.svg$/),
    cancellationReason: 'The hall is flooded.',
  })
})
