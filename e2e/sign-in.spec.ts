/*
 * Checks the sign-in flow in a real browser: an outage, hurried input, wrong credentials, a wrong
 * clock and a change of user. The tests go through enter, which takes the institute, identifier,
 * password and PIN steps in that order; the hurried test clicks through the steps itself, so that
 * it can look at the focus after each one. The last test uses two pages of one browser context,
 * which share cookies and storage, and holds back an answer so that it can act while the second
 * sign-in is half done.
 */
import { expect, type Page } from '@playwright/test'
import { signIn } from '../scripts/sign-in.mjs'
import { choose, expectAccessible, holdBack, press, secrets, test } from './support.ts'

/**
 * Expects the page to be at the institute step. Each fill waits until its field exists, and that
 * is what paces the steps. It returns right after the last key press, so the caller has to assert
 * what the sign-in led to.
 */
async function enter(page: Page, identifier: string, password: string, pin: string) {
  await choose(page, /Select institute|Neemgrove/, /^Neemgrove School/)
  await page.getByRole('button', { name: 'Continue' }).click()
  await page.getByLabel('Email or mobile').fill(identifier)
  await page.keyboard.press('Enter')
  // The anchored pattern matches labels that begin with the word. A plain string would also match
  // a label such as "Show password".
  await page.getByLabel(/^Password/).fill(password)
  await page.keyboard.press('Enter')
  await page.getByLabel(/^PIN/).fill(pin)
  await page.keyboard.press('Enter')
}

test('a principal signs in after an outage, reloads, and signs out for good', async ({ page }) => {
  const institutes = '**/auth/staff/institutes'
  // Set up before the page opens, because the list of institutes is asked for during loading. The
  // 503 is given by the browser side, so the server takes no part in the outage.
  await page.route(institutes, (route) => route.fulfill({ status: 503 }))
  await page.goto('/login')
  await expect(page.getByRole('alert')).toContainText('Could not load institutes')
  // Has to come before the retry, which would otherwise get the same 503 again.
  await page.unroute(institutes)
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect(page.getByRole('alert')).toHaveCount(0)
  await expect(page.getByRole('button', { name: 'Select institute' })).toBeVisible()
  await expectAccessible(page)
  await enter(page, 'vidya.hegde', secrets.password, secrets.pin)
  await expect(page).toHaveURL('/')
  await expect(page.getByRole('main').getByText('Neemgrove School')).toBeVisible()
  await expectAccessible(page)

  // A reload drops all state in memory, so the school's name can come back only if the session is
  // restored from what the browser has kept.
  await page.reload()
  await expect(page.getByRole('main').getByText('Neemgrove School')).toBeVisible()

  await page.getByRole('button', { name: 'Account menu' }).click()
  await page.getByRole('button', { name: 'Sign out' }).click()
  await expect(page).toHaveURL('/welcome')
  // This loads the app afresh. If signing out cleared nothing but the memory of the page, the
  // session would be restored here and the list of students would open.
  await page.goto('/students')
  await expect(page).toHaveURL('/welcome')
})

test('signing in works in a hurry: double clicks, a wrong PIN, and the browser’s back button', async ({ page }) => {
  // Open a colleague's link, which must still work after signing in.
  await page.goto('/students?status=active')
  // The address with its query has to survive this redirect and the whole sign-in, because the
  // last line of the test expects it back.
  await expect(page).toHaveURL('/welcome')
  await page.getByRole('main').getByRole('link', { name: 'Login' }).click()
  await page.getByRole('button', { name: 'Select institute' }).click()
  await page.getByRole('option', { name: 'Neemgrove School' }).dblclick()
  // The delay is the time the mouse button is held down in each click. It spreads the double click
  // out, so the second click can hit the step that has just replaced the first one.
  const goOn = (name: string) => page.getByRole('button', { name }).dblclick({ delay: 50 })

  // After each step, the next field has the focus, even after a double click on the button.
  await goOn('Continue')
  await expect(page.getByLabel('Email or mobile')).toBeFocused()
  // Goes to whichever element has the focus, unlike fill, so the text would end up elsewhere if
  // the focus were wrong.
  await page.keyboard.type('vidya.hegde')
  await goOn('Continue')
  await expect(page.getByLabel(/^Password/)).toBeFocused()
  await page.keyboard.type(secrets.password)
  await goOn('Continue')
  await expect(page.getByLabel(/^PIN/)).toBeFocused()
  await page.keyboard.type('111111')
  await goOn('Login')
  await expect(page.getByRole('alert')).toHaveText('Incorrect PIN.')

  // Each step is an entry in the browser's history: back from the PIN leads to the password, which
  // must still be filled in.
  await page.goBack()
  await expect(page.getByLabel(/^Password/)).toHaveValue(secrets.password)
  await goOn('Continue')
  await page.keyboard.type('222222')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('alert')).toHaveText('Incorrect PIN.')
  // Typing replaces the wrong PIN.
  await page.keyboard.type(secrets.pin)
  await page.keyboard.press('Enter')
  await expect(page).toHaveURL('/students?status=active')
})

test('a wrong password leads back to the password, and nobody is signed in', async ({ page }) => {
  await page.goto('/login')
  // The wrong password is not refused at its own step. The PIN field still appears and is filled
  // in, and the error comes after that.
  await enter(page, 'vidya.hegde', 'not the password', secrets.pin)
  await expect(page.getByRole('alert')).toHaveText('Incorrect password. Enter it again, then your PIN.')
  await expect(page.getByLabel(/^Password/)).toHaveValue('')
  await page.goto('/')
  await expect(page).toHaveURL('/welcome')
})

test('a sign-in finds out that the clock of the device is wrong', async ({ page }) => {
  // Installed before the page opens, so that its scripts see the false time from the start. The
  // time is 03:30 UTC on the same day.
  await page.clock.install({ time: new Date('2009-01-01T09:00:00+05:30') })
  await page.goto('/login')
  await enter(page, 'vidya.hegde', secrets.password, secrets.pin)
  await expect(page.getByText('The clock of this device is wrong.')).toBeVisible()
})

test('while a second user signs in in another window, the first one’s payment is kept, and both windows then work', async ({
  page,
  context,
}) => {
  // This window was open before the first user signed in, so it still shows the sign-in page.
  const other = await context.newPage()
  await other.goto('/login')
  await signIn(page, 'vidya.hegde')
  await page.goto('/fees?view=students')
  await page.getByLabel('Search by name or roll no').fill('Divya Menon 7a')
  await page.getByRole('option', { name: 'Divya Menon · Class 7-A' }).click()
  await page.getByLabel('Amount (₹)').fill('1,400')

  // The new tokens are stored already, but not yet who the user is.
  const identify = await holdBack(other, '**/api/v1/me')
  // Created before the sign-in and awaited after it. A wait that began later could miss the
  // request and hang.
  const asked = other.waitForRequest('**/api/v1/me')
  await enter(other, 'kavita.joshi', secrets.password, secrets.pin)
  await asked
  const payments: string[] = []
  // Listens on the context, so it sees the requests of both windows. It has to be in place before
  // the payment is recorded.
  context.on('request', (request) => {
    if (request.method() === 'POST' && request.url().endsWith('/payments')) payments.push(request.url())
  })
  // At this moment the shared storage has the second user's tokens, while this window still shows
  // the first user. A payment sent now would go out under the wrong name, so it has to wait.
  await press(page, 'Record payment')
  await expect(page.getByText('will sync once you have signed in again')).toBeVisible()
  // The window must not ask the second user whether to leave what the first one has typed since.
  page.on('dialog', (question) => question.dismiss())
  await page.getByLabel('Amount (₹)').fill('700')
  identify()
  // The first window must change over as well, although nobody signed in there.
  for (const window of [other, page]) {
    await expect(window.getByRole('heading', { name: /Kavita/ })).toBeVisible()
    await expect(window.getByRole('link', { name: /^Students 1,200/ })).toBeVisible()
  }
  // Checked last, when both windows have changed user, so that a payment sent during the change
  // would be in the list too.
  expect(payments).toEqual([])
})
