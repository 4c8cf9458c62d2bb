import { expect } from '@playwright/test'
import { expectAccessible, test } from './support.ts'

test('the office reads what teachers submitted, and finds the drafts at the end', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/diary')
  const [rows, dialog] = [page.locator('tbody [data-row]'), page.getByRole('dialog')]
  await expect(page.getByText('1 draft', { exact: true })).toBeVisible()
  await expect(rows.first()).toContainText('submitted')
  await expectAccessible(page)

  await rows.filter({ has: page.getByRole('cell', { name: '0', exact: true }) }).press('Enter')
  await expect(dialog).toContainText('Diary day has no entry rows.')
  await page.keyboard.press('Escape')

  await page.getByRole('region', { name: 'Diary days' }).evaluate((table) => table.scrollTo(0, table.scrollHeight))
  await expect(rows.last()).toContainText('draft')
  await rows.last().getByRole('button', { name: 'View' }).click()
  await expect(dialog).toHaveAccessibleDescription(/ · Draft$/)
  await expect(dialog.getByRole('listitem').first()).toBeVisible()
  await expectAccessible(page)
})
