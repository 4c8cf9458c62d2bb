/*
 * Follows one notice from the sender's form to the recipient's inbox, and there through failed
 * reading, reading and deletion. Two tabs of the recipient stay open side by side: the test acts
 * in one and expects the other to follow without a reload. `row` and `dot` take the page as an
 * argument, so the same check can be made in either tab.
 */
import { expect, type Page, type Route } from '@playwright/test'
import { choose, databaseOffline, expectAccessible, test } from './support.ts'

test('a notice reaches the chosen person, and all tabs agree on what is read', async ({ openAs }) => {
  const title = 'Meet at the gate'
  const sender = await openAs('vidya.hegde', '/notifications?tab=broadcast')
  const send = sender.getByRole('button', { name: 'Send', exact: true })
  await sender.getByLabel('Title').fill(title)
  await sender.getByLabel('Body').fill('At four.\nBring the list.')
  // Enter must not send the notice yet, because it would go to all teachers.
  await sender.getByLabel('Title').press('Enter')
  await choose(sender, 'Audience', 'Specific people')
  await send.click()
  await expect(sender.getByText('Select at least one person')).toBeVisible()
  await sender.getByPlaceholder('Search name, class…').fill('arjun menon')
  await sender.getByRole('checkbox', { name: 'Arjun Menon · Staff' }).check()
  await expectAccessible(sender)
  // The notice arrives, but the response is lost. Sending it again must not deliver a second one.
  const loseAnswer = async (route: Route) => {
    await route.fetch()
    await route.fulfill({ status: 502 })
  }
  // With `times: 1`, only the first request loses its answer. The next one passes through to the
  // service as usual.
  await sender.route('**/api/v1/notifications', loseAnswer, { times: 1 })
  await send.dblclick()
  await expect(sender.getByText('Notification sent to 1 recipient(s)')).toBeVisible()
  await expect(sender).toHaveURL(/tab=inbox/)

  const reader = await openAs('arjun.menon', '/notifications')
  await reader
    .getByRole('main')
    .getByRole('button', { name: /Neemgrove/ })
    .click()
  await expect(reader.getByRole('button', { name: title })).toBeVisible()
  // A page of the same context shares cookies and storage with the first tab, so the user is
  // signed in here too.
  const otherTab = await reader.context().newPage()
  await otherTab.goto('/notifications')
  const row = (page: Page) => page.getByRole('button', { name: title })
  const dot = (page: Page) => row(page).getByLabel('Unread')
  const dialog = reader.getByRole('dialog')
  await expect(dot(otherTab)).toBeVisible()
  // A single row proves that the repeated sending has delivered the notice once.
  await expect(row(reader)).toHaveCount(1)
  await expectAccessible(reader)

  // Two requests fail, then the route no longer applies. Until then the notice has to stay unread,
  // both in the dialog and in the list.
  await reader.route('**/api/v1/notifications/*', databaseOffline, { times: 2 })
  await row(reader).click()
  await expect(reader.getByText('Database offline')).toBeVisible()
  await expect(dialog).toContainText('Unread')
  await dialog.getByRole('button', { name: 'Close', exact: true }).click()
  await expect(dot(reader)).toBeVisible()

  await row(reader).click()
  await expect(dot(otherTab)).toHaveCount(0)
  await expectAccessible(reader)
  await dialog.getByRole('button', { name: 'Delete' }).click()
  await expect(row(reader)).toHaveCount(0)
  await expect(row(otherTab)).toHaveCount(0)
})
