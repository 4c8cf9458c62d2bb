/*
 * Checks that deleted files and students return from the recycle bin, and that other views notice
 * it. Both tests begin on the modules page, where switchOn enables the storage module before its
 * page is opened. The first watches one file in two windows, and the second goes back to a search
 * that had found nobody.
 */
import { expect, type Page } from '@playwright/test'
import { choose, expectAccessible, test } from './support.ts'

/** Switches on the storage module, which is off by default, and opens its page. */
async function switchOn(page: Page) {
  await page.getByRole('switch', { name: 'Storage' }).click()
  await page.goto('/storage')
}

test('a deleted file comes back from the recycle bin, in every window', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/modules')
  await switchOn(page)
  const other = await page.context().newPage()
  await other.goto('/storage')
  // Takes the window as a parameter, so that the same check can be made in both. The locator is
  // looked up anew at each use.
  const fileIn = (window: Page) => window.getByText('notes.txt', { exact: true })

  await choose(page, 'Upload type', 'General / Other')
  // The wait starts before the click that opens the file dialog, or the event could be missed.
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: 'Upload', exact: true }).click()
  await (await chooser).setFiles({ name: 'notes.txt', mimeType: 'text/plain', buffer: Buffer.from('Buy chalk') })
  await expect(fileIn(page)).toBeVisible()
  await expect(fileIn(other)).toBeVisible()
  await expectAccessible(page)

  // The second click of a hurried user must do no harm, here and when restoring.
  await page.getByRole('button', { name: 'Delete notes.txt' }).dblclick()
  await expect(fileIn(page)).toBeHidden()
  await page.getByRole('button', { name: 'Recycle Bin' }).click()
  const entry = page.getByRole('listitem').filter({ hasText: 'notes.txt' })
  await expectAccessible(page)
  await entry.getByRole('button', { name: 'Restore' }).dblclick()
  await expect(entry).toBeHidden()
  await page.getByRole('button', { name: 'Overview' }).click()
  await expect(fileIn(page)).toBeVisible()
  await expect(fileIn(other)).toBeVisible()
})

test('a restored student is back in the list of students at once', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/students?q=NE-0000')
  // This empty result must have been seen before the restore. Otherwise the end of the test would
  // not show that an old result is replaced.
  await expect(page.getByText('No students found')).toBeVisible()
  await page.goto('/modules')
  await switchOn(page)
  await page.getByRole('button', { name: 'Recycle Bin' }).click()
  const entry = page.getByRole('listitem').filter({ hasText: 'Omkar Sen' })
  await entry.getByRole('button', { name: 'Restore' }).click()
  await expect(entry).toBeHidden()
  // The first step leads to the modules page, the second to the search.
  await page.goBack()
  await page.goBack()
  await expect(page.getByRole('link', { name: 'Omkar Sen' })).toBeVisible()
})
