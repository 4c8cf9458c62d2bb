/*
 * Works at the fee counter as an office user and checks above all that money is recorded exactly
 * as often as it was paid, whether a click, a request, a tab or a desk comes twice. Each test
 * opens an account through openAccount, which returns the payment rows and the student's line in
 * the section summary. Routes on the payment address stage lost, repeated and refused answers, and
 * are set before the button is pressed.
 */
import { expect, type Page } from '@playwright/test'
import { choose, expectAccessible, test } from './support.ts'

/** Opens a student's account and returns the rows that show its payments. */
async function openAccount(page: Page, name: string, schoolClass = '') {
  // The class narrows the search where the name alone may not bring the right student first.
  await page.getByLabel('Search by name or roll no').fill(`${name} ${schoolClass}`)
  // Enter takes an option from the list, so the right one must be on top before the key is
  // pressed.
  await expect(page.getByRole('option').first()).toContainText(name)
  await page.keyboard.press('Enter')
  await expect(page.getByRole('heading', { name })).toBeVisible()
  // These are locators, looked up anew at each check, so they follow the page after payments and
  // reloads.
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
  // The paid total stands in the account and in the section summary, and both have to agree after
  // each change.
  const paid = (amount: string) =>
    Promise.all([
      expect(page.getByText(amount, { exact: true }).first()).toBeVisible(),
      expect(paidInSection).toContainText(amount),
    ])
  // The later totals build on this one: 35,600 and 1,400 make 37,000, and voiding the cheque leads
  // back to 35,600.
  await paid('₹35,600')

  await page.getByLabel('Amount (₹)').fill('1,400')
  await choose(page, 'Mode', 'Cheque')
  await page.getByRole('button', { name: 'Record payment' }).click()
  // A cheque needs a reference, so this first press records nothing.
  await expect(page.getByText('Transaction ID / note is required')).toBeVisible()
  await page.getByLabel('Txn ID / reference').fill('000417')
  // A double click must add one row, from 2 to 3, and not two.
  await page.getByRole('button', { name: 'Record payment' }).dblclick()
  await expect(payments).toHaveCount(3)
  await paid('₹37,000')
  // Pressing the button again must not record the remaining amount.
  await page.getByRole('button', { name: 'Record payment' }).click()
  await expect(page.getByText('Enter a payment amount greater than zero')).toBeVisible()

  // Set on the context, so that it also runs in the window that opens for the receipt. The word it
  // writes shows that printing was called, without a print dialog that would stop the test.
  await page.context().addInitScript(() => {
    window.print = () => document.body.append('printed')
  })
  const opened = page.waitForEvent('popup')
  const payment = payments.filter({ hasText: '000417' })
  await payment.getByRole('button', { name: 'Print' }).click()
  const receipt = (await opened).locator('body')
  // Checks the order on the receipt: school, amount, reference, total paid so far, and the print
  // call after them. The s flag lets the dots run across line breaks.
  await expect(receipt).toContainText(/Neemgrove School.*₹1,400.*000417.*₹37,000.*printed/s)
  await expect(receipt).toContainText(student)

  await payment.getByRole('button', { name: 'Void' }).click()
  await page.getByPlaceholder('Void reason (required)').fill('Bounced')
  await page.getByRole('button', { name: 'Confirm void' }).click()
  // The voided payment leaves the history and no longer counts in the total.
  await expect(payments).toHaveCount(2)
  await paid('₹35,600')

  // Gives this student an own amount for one fee, with a note, and then takes it back to the
  // amount of the class.
  await page.getByLabel('Total, Books').fill('1000')
  await page.getByLabel('Note, Books').fill('Books of her sister')
  await page.getByRole('button', { name: 'Save', exact: true }).click()
  await expect(page.getByText(`Books updated for ${student} only`)).toBeVisible()
  await page.getByRole('button', { name: 'Reset' }).click()
  await expect(page.getByText('Books reset to class default')).toBeVisible()
})

test('a payment whose response is lost is in the history, and is recorded once', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/fees?view=students')
  const { payments } = await openAccount(page, 'Akash Hegde')
  await expect(page.getByText('No office payments recorded for this student yet.')).toBeVisible()
  // The server receives the payment, but the page sees a broken connection. The route stays in
  // place, so a repeated request would reach the server too, and the history must still have one
  // row.
  await page.route('**/fees/payments', async (route) => {
    await route.fetch()
    await route.abort()
  })
  await page.getByLabel('Amount (₹)').fill('3000')
  await page.getByRole('button', { name: 'Record payment' }).click()
  await expect(page.getByText('Payment recorded · ₹3,000')).toBeVisible()
  await expect(payments).toHaveCount(1)
  // The field is cleared, so that pressing the button again does not record the payment twice.
  await expect(page.getByLabel('Amount (₹)')).toHaveValue('')

  // After a reload, the user may not know that the payment was recorded, and enter it again.
  await page.reload()
  await expect(payments).toHaveCount(1)
  await page.getByLabel('Amount (₹)').fill('3000')
  await page.keyboard.press('Enter')
  const question = page.getByRole('dialog', { name: 'Record ₹3,000 again?' })
  // The question names the receipt that already exists, so that the user can compare the two.
  await expect(question).toContainText('RCP-')
  // Escape counts as a no. The row count at the end shows that neither question recorded anything.
  await page.keyboard.press('Escape')
  await expect(question).toBeHidden()
  // While a payment is being sent, the button would not ask again.
  await page.getByRole('button', { name: 'Record payment' }).click()
  await expect(question).toBeVisible()
  await expect(payments).toHaveCount(1)
})

test('a payment far above the balance needs a second look, and a paid fee gives way to the next one', async ({
  openAs,
}) => {
  const page = await openAs('vidya.hegde', '/fees?view=students')
  const { payments } = await openAccount(page, 'Akash Hegde')
  const category = page.getByRole('button', { name: 'Select category' })
  // The button shows the fee's name before the first dot; the rest, such as the balance, changes
  // with payments.
  const paidFee = (await category.innerText()).split(' · ')[0]!
  const amount = page.getByLabel('Amount (₹)')
  const balance = await amount.inputValue()
  await amount.press('End')
  // A zero at the end makes the amount ten times the balance: 4,500 becomes 45,000.
  await page.keyboard.type('0')
  await page.keyboard.press('Enter')
  const question = page.getByRole('dialog', { name: /^Record ₹[\d,]+0\?$/ })
  await expect(question).toContainText(`Only ₹${balance} is due for`)
  await question.getByRole('button', { name: 'Cancel' }).click()

  // Exactly the balance goes through without a question and settles this fee.
  await amount.fill(balance)
  await page.keyboard.press('Enter')
  await expect(payments).toHaveCount(1)
  await expect(category).not.toContainText(paidFee)
  await expect(category).not.toContainText('bal ₹0')
  // The next fee is selected now, but its balance is not filled in, so another Enter cannot pay it
  // by accident.
  await expect(amount).toHaveValue('')
})

test('a payment that the browser sent twice is reported, and leaves nothing to save', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/fees?view=students')
  const { payments } = await openAccount(page, 'Akash Hegde')
  // The same request goes to the server twice, and the page gets the answer to the second. Here
  // both are recorded, so the page has to report it.
  await page.route('**/fees/payments', async (route) => {
    await route.fetch()
    await route.continue()
  })
  await page.getByLabel('Amount (₹)').fill('3000')
  await page.getByRole('button', { name: 'Record payment' }).click()
  await expect(page.getByText(/was recorded at the same time/)).toBeVisible()
  await expect(payments).toHaveCount(2)
  await page.getByRole('link', { name: 'Admissions', exact: true }).click()
  // Arriving at the other page shows that no unsaved entry held the user back.
  await expect(page).toHaveURL('/admissions')
})

test('two desks do not record the same payment twice, even if the second one tries again', async ({ openAs }) => {
  const desks = [await openAs('vidya.hegde', '/fees?view=students'), await openAs('vidya.hegde', '/fees?view=students')]
  // Both accounts are open before the first payment, so the second desk starts from a view without
  // it.
  for (const page of desks) await openAccount(page, 'Divya Menon')
  // The index pairs each desk with its answer: desk 0 records the payment, desk 1 is told that it
  // has just been recorded.
  for (const [index, answer] of [/^Payment recorded/, /₹1,400 .* has just been recorded/].entries()) {
    await desks[index]!.getByLabel('Amount (₹)').fill('1400')
    await desks[index]!.getByRole('button', { name: 'Record payment' }).click()
    await expect(desks[index]!.getByText(answer)).toBeVisible()
  }
  const second = desks[1]!
  await second.getByRole('button', { name: 'Record payment' }).click()
  // The refusal has emptied the amount, so pressing again sends nothing.
  await expect(second.getByText('Enter a payment amount greater than zero')).toBeVisible()
})

test('a payment shows in the dues of another tab', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/fees?view=students')
  const other = await page.context().newPage()
  await other.goto('/fees?view=students')
  const { paidInSection } = await openAccount(other, 'Divya Menon', '7a')
  // Read before the payment, so that the change to ₹37,000 must come from the other tab, without a
  // reload here.
  await expect(paidInSection).toContainText('₹35,600')
  await openAccount(page, 'Divya Menon', '7a')
  await page.getByLabel('Amount (₹)').fill('1400')
  await page.keyboard.press('Enter')
  await expect(paidInSection).toContainText('₹37,000')
})

test('a refused payment is reported even if the next student is already selected', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/fees?view=students')
  await openAccount(page, 'Divya Menon', '7a')
  const refusal = { error: { code: 'CONFLICT', message: 'The year is closed.' } }
  // Selects the next student while the payment is still open, and only then refuses it. The order
  // matters: answered first, the refusal would arrive with the old student still on screen.
  await page.route('**/fees/payments', async (route) => {
    await page.getByLabel('Search by name or roll no').fill('Dev Menon 7a')
    await page.getByRole('option', { name: 'Dev Menon' }).click()
    await route.fulfill({ status: 422, json: refusal })
  })
  // The amount field already contains the full amount due.
  await page.getByRole('button', { name: 'Record payment' }).click()
  await expect(page.getByText('The year is closed.')).toBeVisible()
  // "Stay" leads back to the student whose payment was refused, not to the one selected in the
  // meantime.
  await page.getByRole('dialog').getByRole('button', { name: 'Stay' }).click()
  await expect(page.getByRole('heading', { name: 'Divya Menon' })).toBeVisible()
})
