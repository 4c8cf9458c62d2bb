import { expect } from '@playwright/test'
import { PAGE_LABELS_BY_PATH } from '../src/core/pageLabels.ts'
import { openAs, test } from './support.ts'

test('every page of the menu opens under its title', async ({ browser, baseURL }) => {
  const page = await openAs(browser, baseURL!, 'vidya.hegde', '/logo.svg')
  // Some modules are off until an administrator switches them on.
  await page.evaluate(() => {
    const modules = { storage: true, attendance: true, accounts: true, 'homework-logs': true }
    localStorage.setItem('tavrin.admin.enabledModules.v1', JSON.stringify(modules))
  })
  await page.goto('/')
  await expect(page.getByRole('complementary')).toContainText('Neemgrove School')
  const crashes: string[] = []
  page.on('pageerror', ({ message }) => crashes.push(message))

  const titles = new Set<string>()
  for (const path of Object.keys(PAGE_LABELS_BY_PATH)) {
    const before = await page.title()
    await page.evaluate((address) => history.pushState({}, '', address), path)
    if (path !== '/') await expect(page).not.toHaveTitle(before)
    await expect(page.getByRole('main').getByRole('heading').first()).toBeVisible()
    await expect(page.getByText('This page failed to load')).toHaveCount(0)
    titles.add(await page.title())
  }
  expect(titles.size).toBe(Object.keys(PAGE_LABELS_BY_PATH).length)
  expect(crashes).toEqual([])
})

test('the file of a page comes once the pointer rests on its link', async ({ browser, baseURL }) => {
  const page = await openAs(browser, baseURL!, 'vidya.hegde', '/logo.svg')
  const files: string[] = []
  page.on('request', (request) => files.push(request.url()))
  const hasPage = () => files.some((file) => file.includes('/assets/parents.index-'))
  await page.goto('/students')
  await expect(page.getByRole('row').nth(1)).toBeVisible()
  expect(hasPage()).toBe(false)
  await page.getByRole('link', { name: 'Parents' }).hover()
  await expect.poll(hasPage).toBe(true)
  await expect(page).toHaveURL('/students')
})
