/*
 * Switches the homework module on and then works through it as the office: the menu of a draft, an
 * expiry that is first refused, and a deletion. The dialog of one published row stays open from
 * the expiry to the deletion, so these steps depend on their order.
 */
import { expect } from '@playwright/test'
import { databaseOffline, expectAccessible, test } from './support.ts'

test('the office expires homework and deletes it, and a refused change leaves it as it was', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/modules')
  await expectAccessible(page)
  await page.getByRole('switch', { name: 'Homework' }).click()
  await page.getByRole('button', { name: 'Academics', exact: true }).click()
  await page.getByRole('link', { name: 'Homework', exact: true }).click()
  const [rows, dialog] = [page.locator('tbody [data-row]'), page.getByRole('dialog')]
  const press = (name: string) => dialog.getByRole('button', { name, exact: true }).click()

  await rows.filter({ hasText: 'draft' }).first().getByRole('button', { name: 'Homework actions' }).click()
  await expect(page.getByRole('menuitem')).toHaveText(['View', 'Delete'])
  await page.keyboard.press('Escape')
  await expectAccessible(page)

  // The row is pinned by its id, because expiring changes the text published and the filter would
  // then find another row.
  const id = await rows.filter({ hasText: 'published' }).first().getAttribute('data-row')
  const row = page.locator(`tbody [data-row="${id}"]`)
  await row.press('Enter')
  await expect(dialog).toBeVisible()
  await expectAccessible(page)
  // After two refused requests the route steps aside, and later ones reach the service.
  await page.route('**/expire', databaseOffline, { times: 2 })
  await press('Expire')
  await expect(page.getByText('Database offline')).toBeVisible()
  await expect(dialog).toContainText('published')
  await press('Expire')
  await expect(page.getByText('Homework expired')).toBeVisible()
  await expect(dialog.getByRole('button', { name: 'Expire' })).toHaveCount(0)

  await press('Delete')
  await expect(page.getByText('Homework deleted')).toBeVisible()
  await expect(dialog).toHaveCount(0)
  await expect(row).toHaveCount(0)
})
