import { expect } from '@playwright/test'
import { expectAccessible, openAs, test } from './support.ts'

test('a student gets a photo, which shows at once', async ({ browser, baseURL }) => {
  const page = await openAs(browser, baseURL!, 'vidya.hegde', '/photos')
  await expect(page.getByRole('button', { name: 'Photo' }).first()).toBeVisible()
  await expectAccessible(page)
  await page.getByRole('tab', { name: 'Student' }).click()
  await expect(page.getByText('Select class and section to load students.')).toBeVisible()
  await page.getByRole('button', { name: 'Class' }).click()
  await page.getByRole('option', { name: 'Class 5', exact: true }).click()
  await page.getByRole('button', { name: 'Section' }).click()
  await page.getByRole('option', { name: 'ROSE' }).click()

  const withoutPhoto = page
    .getByRole('main')
    .getByRole('listitem')
    .filter({ hasNot: page.getByRole('button', { name: 'View photo' }) })
  await withoutPhoto.first().getByRole('button').click()
  const student = page.getByRole('listitem').filter({ has: page.getByRole('button', { name: 'Upload photo' }) })
  const picker = page.waitForEvent('filechooser')
  await student.getByRole('button', { name: 'Upload photo' }).click()
  await (await picker).setFiles({
    name: 'camera roll.png',
    mimeType: 'image/png',
    buffer: await page.screenshot({ clip: { x: 0, y: 0, width: 600, height: 600 } }),
  })
  await expect(page.getByRole('main').getByText('Photo saved')).toBeVisible()
  await expect(student.getByRole('button', { name: 'View photo' })).toBeVisible()
})
