/*
 * Takes the fee screens through a browser, first as a user who may edit and then as one who may
 * only read. The first test is one chain: the plan created at its start receives the class,
 * transport and extra fees and is published at the end, so its steps can't be reordered or run
 * alone. The second test opens a published plan by its URL and checks that amounts are shown
 * without a save button.
 */
import { expect, type Page } from '@playwright/test'
import { choose, expectAccessible, press, serviceOf, test } from './support.ts'

const openTab = (page: Page, name: string) => page.getByRole('navigation', { name: 'Fees' }).getByTitle(name).click()
const tells = (page: Page, text: string) => expect(page.getByText(text, { exact: true })).toBeVisible()

test('a new plan is priced, keeps what was typed when a save fails, and is published', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/fees')
  await expect(page.getByText(/^1[\d,]+ students$/)).toBeVisible()
  await expectAccessible(page)

  // The archived year is the only one without a fee plan.
  await choose(page, 'Select academic year', /archived/)
  // The wait has to begin before the press. If it began afterwards, a fast answer could already be
  // gone and the test would hang until its timeout.
  const [created] = await Promise.all([
    page.waitForResponse((answer) => answer.request().method() === 'POST' && answer.url().endsWith('/fees/plans')),
    press(page, 'Create fee plan'),
  ])
  const { id: planId } = (await created.json()).data
  await expect(page.getByText('Editable · draft plan')).toBeVisible()

  await openTab(page, 'Class fees')
  await expectAccessible(page)
  await page.getByLabel('Tuition, Class 1', { exact: true }).fill('18,500')
  await page.getByLabel('Books, Class 1', { exact: true }).fill('free')
  await press(page, 'Save all')
  await expect(page.getByText('Enter a number such as 1500')).toBeVisible()
  await page.getByLabel('Books, Class 1', { exact: true }).fill('2000')
  const isBooks = /"kind":"books"/
  // Only a request whose body names books fails. Any other one falls through to the service, so a
  // single press can save tuition and lose books.
  await page.route('**/fees/components', (route) =>
    isBooks.test(route.request().postData() ?? '') ? route.fulfill({ status: 500, json: {} }) : route.fallback(),
  )
  await press(page, 'Save all')
  // The button is enabled again once the failed attempt is over. Only then does the field prove
  // that the entry has survived: 2000 was typed, and it is shown grouped as 2,000.
  await expect(page.getByRole('button', { name: 'Save all' })).toBeEnabled()
  await expect(page.getByLabel('Books, Class 1', { exact: true })).toHaveValue('2,000')
  await page.unroute('**/fees/components')
  await press(page, 'Save all')
  await tells(page, 'Class tuition & books saved')
  const { get } = await serviceOf(page)
  const fees: { kind: string }[] = await get(`/fees/components?plan_id=${planId}`)
  // Save all was pressed three times. A repeat that stored tuition again would add an entry here,
  // and toEqual compares the order as well.
  expect(fees.map(({ kind }) => kind)).toEqual(['tuition', 'books'])

  await openTab(page, 'Transport fees')
  await page.getByLabel('Transport (₹), Class 2', { exact: true }).fill('9000')
  await press(page, 'Save Class 2')
  await tells(page, 'Class transport default saved for Class 2')
  await choose(page, /^Section/, 'Class 2 · Section A')
  // The section starts with the 9,000 of its class. Its own fee of 8000 replaces that until the
  // class default is chosen again, which brings the count from 40 saved back to 0.
  await expect(page.getByLabel('Transport fee (₹)')).toHaveValue('9,000')
  await page.getByLabel('Transport fee (₹)').fill('8000')
  await press(page, 'Save fee')
  await expect(page.getByText('40 saved')).toBeVisible()
  await expectAccessible(page)
  await press(page, 'Use class default')
  await tells(page, '0 saved')

  await openTab(page, 'Extra fees')
  await press(page, 'Add field')
  await page.getByLabel('Fee name').fill('Examination fee')
  await page.getByLabel('Amount (₹)').fill('3500')
  await page.getByLabel('Selected classes').click()
  await press(page, 'Class 10')
  await press(page, 'Class 4')
  await expectAccessible(page)
  await press(page, 'Save field')
  await expect(page.getByRole('row', { name: /Examination fee/ })).toContainText('₹3,500')

  await openTab(page, 'Publish')
  await page.getByLabel('Selected classes').click()
  await press(page, 'Class 1')
  await press(page, 'Publish')
  await tells(page, 'Fees published for 1 class')
  await expect(page.getByText('Editable · published plan')).toBeVisible()
  await expectAccessible(page)
})

test('a user with read access sees every amount and no button', async ({ openAs }) => {
  const page = await openAs('sunil.pillai', '/fees?view=initialize')
  await expect(page.getByText('Read-only · published plan')).toBeVisible()
  await expect(page.getByRole('row', { name: /^Class 12/ })).toContainText('₹48,000')
  // A count of zero is also true of a page that is still empty, so the row with its amount is
  // awaited first.
  await expect(page.getByRole('button', { name: /^Save/ })).toHaveCount(0)
  await expectAccessible(page)
})
