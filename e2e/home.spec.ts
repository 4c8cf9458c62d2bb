import { expect } from '@playwright/test'
import { databaseOffline, expectAccessible, holdBack, test } from './support.ts'

// Use the school's time zone, so that "today" does not depend on this machine.
test.use({ timezoneId: 'Asia/Kolkata' })

test('the principal sees the day, and each figure leads to its rows', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/logo.svg')
  await page.route('**/api/v1/complaints?**', (route) => route.fulfill({ status: 500 }))
  await page.goto('/')
  const main = page.getByRole('main')
  await expect(main.getByRole('heading', { level: 1 })).toContainText(', Vidya')
  await expect(main.getByRole('link', { name: /^Present [\d,]+$/ })).toBeVisible()

  // One failed count must neither hide the others nor look as if there were nothing to do.
  await expect(main.getByRole('link', { name: /^Marks awaiting publish \d+/ })).toBeVisible()
  await expect(main.getByRole('alert')).toContainText('Some items could not be checked.')
  await page.unroute('**/api/v1/complaints?**')
  await main.getByRole('alert').getByRole('button', { name: 'Try again' }).click()
  await expect(main.getByRole('link', { name: /^Complaints for Admin \d+/ })).toBeVisible()
  await expect(main.getByRole('alert')).toHaveCount(0)
  await expectAccessible(page)

  const tabs = main.getByRole('tablist', { name: 'Quick action sections' })
  await tabs.getByRole('tab', { name: 'Top' }).press('End')
  await expect(tabs.getByRole('tab', { name: 'Settings' })).toBeFocused()
  await expect(main.getByRole('tabpanel').getByRole('link')).toHaveCount(2)

  await main.getByRole('link', { name: /^Marks awaiting publish/ }).click()
  await expect(page).toHaveURL('/marks')

  await page.goBack()
  // Several links lead to the diary, one of them among these items. Going back must focus the one that was clicked.
  await expect(main.getByText('Items that need your action', { exact: true })).toBeVisible()
  const lastRow = main.getByRole('link', { name: /\d (entry|entries) · / }).last()
  await main.hover()
  await page.mouse.wheel(0, 3000)
  await main.getByRole('heading', { name: 'Diary submissions' }).scrollIntoViewIfNeeded()
  await lastRow.click()
  await expect(page).toHaveURL('/diary')
  await page.goBack()
  await expect(lastRow).toBeFocused()
  await main.getByRole('link', { name: /^Attendance drafts today 2/ }).click()
  const sections = main.getByRole('region', { name: 'Sections' }).getByRole('row')
  await expect(sections.filter({ hasText: 'Draft' })).toHaveCount(2)
  await sections.filter({ hasText: 'Draft' }).first().click()
  await expect(main.getByRole('button', { name: 'Submit attendance' })).toBeVisible()
})

test('a birthday wish goes to a parent’s phone, and counts as sent once its window has opened', async ({ openAs }) => {
  const page = await openAs('vidya.hegde')
  await page.context().route(/whatsapp/, (route) => route.fulfill({ body: 'Chat' }))
  const student = page.getByRole('button', { name: /^Wish / }).filter({ hasText: 'Parent phone' })
  // Birthdays are only loaded once their section is scrolled into view.
  await page.getByRole('heading', { name: 'Quick Actions' }).scrollIntoViewIfNeeded()
  const open = async () => (await Promise.all([page.context().waitForEvent('page'), student.click()]))[0]

  // Browsers only allow the window before the request for the phone.
  const letFail = await holdBack(page, /guardians/, databaseOffline)
  const blank = await open()
  letFail()
  await expect(page.getByText('Database offline')).toBeVisible()
  await expect.poll(() => blank.isClosed()).toBe(true)
  await expect(student).not.toContainText('Wished')

  await page.unroute(/guardians/)
  const chat = await open()
  await expect.poll(() => chat.url()).toMatch(/\/send\?phone=91\d{10}&text=.*Neemgrove/)
  await expect(page.getByRole('button', { name: /^Wish .+ again on WhatsApp$/ })).toContainText('Wished')
})
