import { expect as expectSoon } from '@playwright/test'
import { createServer } from 'vite'
import { signIn } from '../scripts/sign-in.mjs'
import { test } from './support.ts'

// The server compiles each file when a page first needs it, and at its very first start also bundles the packages.
const expect = expectSoon.configure({ timeout: 60_000 })

// In development React runs every effect twice, which can cause errors that the built application does not show.
test('search and menu open in what `npm start` serves', async ({ browser }) => {
  test.slow()
  const server = await createServer({ mode: 'standin', logLevel: 'error' })
  await server.listen()
  const baseURL = server.resolvedUrls!.local[0]!.replace(/\/$/, '')
  const context = await browser.newContext({ baseURL, viewport: { width: 390, height: 844 } })
  const complaints: string[] = []
  context.on('weberror', (failure) => complaints.push(String(failure.error())))
  context.on('console', (message) => {
    if (['error', 'warning'].includes(message.type())) complaints.push(message.text())
  })
  const page = await context.newPage()
  await signIn(page, 'vidya.hegde')
  await page.goto('/')
  await expect(page.getByRole('button', { name: 'Open search' })).toBeVisible()

  await page.keyboard.press('Control+k')
  await page.getByRole('combobox', { name: 'Search' }).fill('all stud')
  await page.keyboard.press('Enter')
  await expect(page).toHaveURL('/students')
  await page.getByRole('button', { name: 'Open navigation menu' }).click()
  await page.getByRole('dialog', { name: 'Navigation menu' }).getByRole('link', { name: 'Teachers' }).click()
  await expect(page).toHaveURL('/teachers')
  // Built-in designs are offered when the platform's console has published none.
  await page.goto('/templates')
  await expect(page.getByRole('button', { name: 'Korvo template' })).toContainText('Bonafide Certificate')
  expect(complaints).toEqual([])

  await context.close()
  await server.close()
})
