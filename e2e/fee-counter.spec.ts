import { expect, type Page } from '@playwright/test'
import { choose, expectAccessible, test } from './support.ts'

/** The student's account, and what the counter shows of it. */
async function openAccount(page: Page, name: string, schoolClass = '') {
  await page.getByLabel('Search by name or roll no').fill(`${name} ${schoolClass}`)
  await expect(page.getByRole('option').first()).toContainText(name)
  await page.keyboard.press('Enter')
  await expect(page.getByRole('heading', { name })).toBeVisible()
  return {
    payments: page.getByRole('region', { name: 'Payment history' }).locator('tbody [data-row]'),
    paidInSection: page.getByRole('region', { name: 'Section dues summary' }).getByRole('row', { name }),
  }
}

test('a part payment is recorded once and printed, a bounced cheque is void, a concession holds', async ({
  openAs,
}) => {
  const page = await openAs('vidya.hegde', '/fees?view=students')
  const student = 'Divya Menon'
  const { payments, paidInSection } = await openAccount(page, student, '7a')
  await expect(payments).toHaveCount(2)
  await expectAccessible(page)
  const paid = (amount: string) =>
    Promise.all([
      expect(page.getByText(amount, { exact: true }).first()).toBeVisible(),
      expect(paidInSection).toContainText(amount),
    ])
  await paid('₹35,600')

  await page.getByLabel('Amount (₹)').fill('1,400')
  await choose(page, 'Mode', 'Cheque')
  await page.getByRole('button', { name: 'Record payment' }).click()
  await expect(page.getByText('Transaction ID / note is required')).toBeVisible()
  await page.getByLabel('Txn ID / reference').fill('000417')
  await page.getByRole('button', { name: 'Record payment' }).dblclick()
  await expect(payments).toHaveCount(3)
  await paid('₹37,000')
  // Whoever presses once more does not take all the rest.
  await page.getByRole('button', { name: 'Record payment' }).click()
  await expect(page.getByText('Enter a payment amount greater than zero')).toBeVisible()

  await page.context().addInitScript(() => {
    window.print = () => document.body.append('printed')
  })
  const opened = page.waitForEvent('popup')
  await payments.first().getByRole('button', { name: 'Print' }).click()
  const receipt = (await opened).locator('body')
  await expect(receipt).toContainText(/Neemgrove School.*₹1,400.*000417.*₹37,000.*printed/s)
  await expect(receipt).toContainText(student)

  await payments.first().getByRole('button', { name: 'Void' }).click()
  await page.getByPlaceholder('Void reason (required)').fill('Bounced')
  await page.getByRole('button', { name: 'Confirm void' }).click()
  await expect(payments).toHaveCount(2)
  await paid('₹35,600')

  await page.getByLabel('Total, Books').fill('1000')
  await page.getByLabel('Note, Books').fill('Books of her sister')
  await page.getByRole('button', { name: 'Save', exact: true }).click()
  await expect(page.getByText(`Books updated for ${student} only`)).toBeVisible()
  await page.getByRole('button', { name: 'Reset' }).click()
  await expect(page.getByText('Books reset to class default')).toBeVisible()
})

test('a payment whose answer is lost is found in the history, and taken once', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/fees?view=students')
  const { payments } = await openAccount(page, 'Akash Hegde')
  await expect(page.getByText('No office payments recorded for this student yet.')).toBeVisible()
  await page.route('**/fees/payments', async (route) => {
    await route.fetch()
    await route.abort()
  })
  await page.getByLabel('Amount (₹)').fill('3000')
  await page.getByRole('button', { name: 'Record payment' }).click()
  await expect(page.getByText('Payment recorded · ₹3,000')).toBeVisible()
  await expect(payments).toHaveCount(1)
  // Nobody should send the same money again by pressing once more.
  await expect(page.getByLabel('Amount (₹)')).toHaveValue('')

  // Whoever had to open the page again does not know whether it was sent.
  await page.reload()
  await page.getByLabel('Amount (₹)').fill('3000')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('dialog', { name: 'Record ₹3,000 again?' })).toContainText('RCP-')
  await page.keyboard.press('Escape')
  await expect(payments).toHaveCount(1)
})

test('two desks do not take the same money, however often the second one presses', async ({ openAs }) => {
  const desks = [await openAs('vidya.hegde', '/fees?view=students'), await openAs('vidya.hegde', '/fees?view=students')]
  for (const page of desks) await openAccount(page, 'Divya Menon')
  for (const page of desks) {
    await page.getByLabel('Amount (₹)').fill('1400')
    await page.getByRole('button', { name: 'Record payment' }).click()
    await expect(page.getByText(/Payment recorded|₹1,400 .* has just been recorded/)).toBeVisible()
  }
  const second = desks[1]!
  await second.getByRole('button', { name: 'Record payment' }).click()
  await expect(second.getByText('Enter a payment amount greater than zero')).toBeVisible()
})

test('the next in the queue does not cover a payment that is refused', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/fees?view=students')
  await openAccount(page, 'Divya Menon', '7a')
  const refusal = { error: { code: 'CONFLICT', message: 'The year is closed.' } }
  await page.route('**/fees/payments', async (route) => {
    await page.getByLabel('Search by name or roll no').fill('Dev Menon 7a')
    await page.getByRole('option', { name: 'Dev Menon' }).click()
    await route.fulfill({ status: 422, json: refusal })
  })
  // All that is due stands there already.
  await page.getByRole('button', { name: 'Record payment' }).click()
  await expect(page.getByText('The year is closed.')).toBeVisible()
  await page.getByRole('dialog').getByRole('button', { name: 'Stay' }).click()
  await expect(page.getByRole('heading', { name: 'Divya Menon' })).toBeVisible()
})
