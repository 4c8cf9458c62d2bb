import { expect, type Page } from '@playwright/test'
import { choose, databaseOffline, expectAccessible, holdBack, test } from './support.ts'

const rowsOf = (page: Page) => page.getByRole('region', { name: 'Guardians' }).getByRole('row')

test('a clerk adds a mother of two, corrects her links and removes her again', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/parents')
  await expect(rowsOf(page).nth(1)).toBeVisible()
  await expectAccessible(page)

  await page.getByRole('button', { name: 'Add Parent' }).click()
  const dialog = page.getByRole('dialog')
  await expectAccessible(page)
  await dialog.getByLabel('Full name').fill('Zubeida Merchant')
  await dialog.getByLabel('Email').fill('zubeida')
  await dialog.getByRole('button', { name: 'Create & Link' }).click()
  await expect(dialog.getByLabel('Email')).toBeFocused()
  await expect(dialog.getByLabel('Email')).toHaveAccessibleDescription('Enter a valid email address.')
  await expect(dialog.getByLabel('Phone')).toHaveAccessibleDescription('Phone must contain exactly 10 digits.')
  await dialog.getByLabel('Email').fill('')

  // The close button asks before it discards what was typed.
  await dialog.getByRole('button', { name: 'Close dialog' }).click()
  await page.getByRole('button', { name: 'Keep editing' }).click()
  await expect(dialog.getByLabel('Full name')).toHaveValue('Zubeida Merchant')
  await dialog.getByLabel('Phone').fill('+91 98861-00217')
  await choose(dialog, 'Relationship', 'Mother')
  await dialog.getByLabel('Link child', { exact: true }).fill('NE-0300')
  await expect(page.getByRole('option')).toHaveCount(1)
  await page.keyboard.press('Enter')
  await dialog.getByRole('button', { name: 'Add child' }).click()
  // A selected child is linked even without pressing "Add child".
  await dialog.getByLabel('Link child', { exact: true }).fill('NE-0301')
  await dialog.getByRole('button', { name: 'Create & Link' }).click()
  await expect(page.getByText('Zubeida Merchant created · parent can sign in with mobile OTP')).toBeVisible()

  await page.getByPlaceholder('Search guardian, email, phone, or ID…').fill('9886100217')
  await expect(rowsOf(page)).toHaveCount(2)
  await expect(rowsOf(page).nth(1)).toContainText('2 linked children')
  const desk = page.viewportSize()!
  await page.setViewportSize({ width: 390, height: 844 })
  await expect(page.getByRole('listitem').getByText('9886100217')).toBeInViewport({ ratio: 1 })
  await page.setViewportSize(desk)
  await rowsOf(page).nth(1).press('Enter')

  const links = page.getByRole('listitem').filter({ hasText: 'Mother' })
  await expect(links).toHaveText([/Mother · primary/, /Mother(?! · primary)/])
  await expectAccessible(page)
  const change = page.waitForRequest((request) => request.method() === 'PATCH')
  await links.nth(1).getByRole('button', { name: 'Emergency' }).click()
  expect((await change).postDataJSON()).toEqual({ is_emergency_contact: true })
  await expect(links.nth(1)).toContainText('Mother · emergency')
  await links.nth(0).getByRole('button', { name: 'Remove' }).click()
  await expect(links).toHaveCount(1)

  await page.getByRole('button', { name: 'Edit' }).click()
  await page.getByLabel('Email').fill('Zubeida@Post.example')
  await page.keyboard.press('Enter')
  await expect(page.getByText('zubeida@post.example')).toBeVisible()

  await page.getByRole('button', { name: 'Delete' }).click()
  await page.getByRole('button', { name: 'Delete parent' }).click()
  // Back on the list, with the search still active.
  await expect(page).toHaveURL(/\/parents\?q=.*9886100217/)
  await expect(page.getByText('No guardians found')).toBeVisible()
})

test('a page never shows one parent under the URL of another', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/parents')
  await rowsOf(page).nth(1).click()
  await expect(page.getByRole('button', { name: 'Edit' })).toBeVisible()
  const first = page.url()
  await page.goBack()

  const answer = await holdBack(page, /\/api\/v1\/parents\/[\da-f-]{36}$/, databaseOffline)
  await rowsOf(page).nth(2).click()
  await expect(page.getByText('Loading parent profile…')).toBeVisible()
  await expect(page).not.toHaveURL(first)
  await expect(page.getByRole('button', { name: 'Edit' })).toBeHidden()
  answer()
  await expect(page.getByText('Database offline')).toBeVisible()
})
