import { expect } from '@playwright/test'
import { expectAccessible, test } from './support.ts'

test('the user’s own name and phone, changed in two windows, are both saved', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/profile-settings')
  const other = await page.context().newPage()
  await other.goto('/profile-settings')
  await other.getByLabel('Phone number').fill('9000012345')
  await page.getByLabel('Full name').fill(' Vidya  K. Hegde ')
  await page.getByRole('button', { name: 'Save changes' }).dblclick()
  for (const window of [page, other]) {
    await expect(window.getByRole('button', { name: 'VK Vidya K. Hegde' })).toBeVisible()
    await expect(window.getByLabel('Full name')).toHaveValue('Vidya  K. Hegde')
  }
  await other.getByRole('button', { name: 'Save changes' }).click()
  await expect(other.getByRole('button', { name: 'Saved' })).toBeVisible()

  await page.reload()
  await expect(page.getByLabel('Full name')).toHaveValue('Vidya  K. Hegde')
  await expect(page.getByLabel('Phone number')).toHaveValue('9000012345')
  await expectAccessible(page)
})

test('a profile that lacks everything can be filled in', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/logo.svg')
  await page.route('**/profiles/*', async (route) => {
    const { data } = await (await route.fetch()).json()
    await route.fulfill({ json: { data: { id: data.id } } })
  })
  await page.goto('/profile-settings')
  await expect(page.getByLabel('Full name')).toHaveValue('')
  await page.getByLabel('Full name').fill('Vidya K. Hegde')
  await page.getByRole('button', { name: 'Save changes' }).click()
  await expect(page.getByText('Profile saved')).toBeVisible()
  await expect(page.getByRole('button', { name: 'VK Vidya K. Hegde' })).toBeVisible()
})

test('feedback reaches the makers, and is not lost on the way to another tab', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/profile-settings')
  const tab = (name: string) => page.getByRole('button', { name, exact: true })
  const message = page.getByLabel('Your message')
  await tab('Feedback').click()
  await message.fill('x'.repeat(1500))
  await expect(page.getByText('1000 / 1000')).toBeVisible()
  await message.fill('  eleven char  ')
  await tab('Submit to Tavrin').click()
  await expect(page.getByText('Please rate your experience (1–5 stars).')).toBeVisible()
  await expect(page.getByText('Please write at least 12 characters.')).toBeVisible()
  await expectAccessible(page)

  await message.fill('  The bell rings twice.  ')
  await tab('4 stars').click()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: 'Upload file' }).click()
  await (await chooser).setFiles({ name: 'Bell.png', mimeType: 'image/png', buffer: await page.screenshot() })
  await expect(page.getByText('Bell.jpg')).toBeVisible()
  await tab('Appearance').click()
  await tab('Stay').click()
  const sent = page.waitForRequest('**/product-feedback')
  await tab('Submit to Tavrin').click()
  expect((await sent).postDataJSON()).toMatchObject({
    kind: 'experience',
    rating: 4,
    message: 'The bell rings twice.',
    screenshot_file_name: 'Bell.jpg',
  })
  await expect(page.getByText('Thank you for your feedback')).toBeVisible()
  await tab('Appearance').click()
  await expect(page.getByText('Accent Color')).toBeVisible()
})
