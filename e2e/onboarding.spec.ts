import { expect, type Page } from '@playwright/test'
import { choose, expectAccessible, keptOnDevice, secrets, signOut, test, untilQuiet } from './support.ts'

const field = (page: Page, label: string) => page.getByLabel(label, { exact: true })
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

async function fill(page: Page, texts: Record<string, string>) {
  for (const [label, text] of Object.entries(texts)) await field(page, label).fill(text)
}

/** The code that the page shows next to the input when the service runs in development. */
const shownCode = async (page: Page) => (await page.locator('code').textContent()) ?? ''

async function useShownCode(page: Page, submit: string) {
  await button(page, 'Use this code').click()
  await button(page, submit).click()
}

/**
 * Fails the test if the console shows one of the given secrets, or a code or proof that the service sends from now on.
 */
function collectSecrets(page: Page, ...secrets: string[]) {
  page.on('console', (message) => expect.soft(secrets.filter((secret) => message.text().includes(secret))).toEqual([]))
  page.on('response', async (response) => {
    if (!response.ok() || !response.url().endsWith('-otp')) return
    const { data } = (await response.json()) as { data: { devOtp?: string; grant?: string } }
    secrets.push(data.devOtp ?? data.grant ?? '')
  })
  return secrets
}

const tracesOf = (secrets: string[], found: string) =>
  secrets.filter((secret) => new RegExp(`(?<!\\d)${secret}(?!\\d)`).test(found))

test('somebody signs in for the first time by keyboard alone, and corrects a mistyped code', async ({ page }) => {
  const checks: string[] = []
  page.on('request', (request) => {
    if (request.url().endsWith('/verify-otp')) checks.push((request.postDataJSON() as { otp: string }).otp)
  })
  await page.goto('/welcome')
  await expectAccessible(page)
  await page.getByRole('main').getByRole('link', { name: 'Login' }).press('Enter')

  await page.getByRole('button', { name: 'Select institute' }).press('Enter')
  await page.getByRole('option', { name: 'Neemgrove School' }).press('Enter')
  await page.keyboard.press('Tab')
  await page.keyboard.press('Enter')
  await expect(field(page, 'Email or mobile')).toBeFocused()
  await page.keyboard.type('farida.khan')
  await page.keyboard.press('Enter')

  const code = await shownCode(page)
  const wrong = code === '111111' ? '222222' : '111111'
  await expect(field(page, 'OTP digit 1 of 6')).toBeFocused()
  await page.keyboard.type(wrong)
  await expect(page.getByRole('alert')).toHaveText('Incorrect or expired code.')
  await expect(field(page, 'OTP digit 1 of 6')).toBeFocused()
  await page.keyboard.type(code)

  await expect(field(page, 'Password')).toBeFocused()
  expect(checks).toEqual([wrong, code])
  await page.keyboard.type(secrets.password)
  await page.keyboard.press('Enter')
  await expect(field(page, 'PIN')).toBeFocused()
  await page.keyboard.type(secrets.pin)
  await page.keyboard.press('Enter')
  await expect(page).toHaveURL('/')
})

test('a forgotten password and a forgotten PIN are set anew on the way in', async ({ page }) => {
  const used = collectSecrets(page, 'Quiet-mango-9', '80808')
  await page.goto('/login')
  await choose(page, 'Select institute', /^Neemgrove School/)
  await button(page, 'Continue').click()
  await field(page, 'Email or mobile').fill('joseph.mathew')
  await button(page, 'Continue').click()
  await useShownCode(page, 'Verify mobile code')

  await button(page, 'Forgotten password?').click()
  await button(page, 'Send reset OTPs').click()
  await button(page, 'Resend code').click()
  await expect(page.getByRole('alert')).toContainText('A new code is on its way.')
  await useShownCode(page, 'Continue')
  await fill(page, { 'New password': 'Quiet-mango-9', 'Re-enter new password': 'Quiet-mango-8' })
  await button(page, 'Save password & continue').click()
  await expect(page.getByRole('alert')).toHaveText('Passwords do not match.')
  await field(page, 'Re-enter new password').fill('Quiet-mango-9')
  await button(page, 'Save password & continue').click()
  await expect(page.getByRole('alert')).toHaveText('Password updated. Enter your PIN to finish signing in.')

  await button(page, 'Forgotten PIN?').click()
  await button(page, 'Send PIN reset OTPs').click()
  await useShownCode(page, 'Continue')
  await fill(page, { 'New PIN': '80808', 'Re-enter new PIN': '80808' })
  let saved = 0
  page.on('request', (request) => {
    if (request.url().endsWith('/forgot-pin/complete')) saved++
  })
  // The PIN is saved, but the sign-in after it gets no answer: the next press only signs in.
  await page.route('**/staff/password-login', (route) => route.abort(), { times: 1 })
  await button(page, 'Save PIN & continue').click()
  await expect(page.getByRole('alert')).toHaveText('Network request failed')
  await button(page, 'Save PIN & continue').click()
  await expect(page).toHaveURL('/')
  expect(saved).toBe(1)

  await expect(page.getByRole('main').getByText('Neemgrove School')).toBeVisible()
  await expect.poll(() => used).toHaveLength(9)
  expect(tracesOf(used, await keptOnDevice(page))).toEqual([])
})

test('a school registers, waits, corrects a declined application and enters', async ({ page }) => {
  const given = { password: 'Sunrise-Hill-77', pin: '907351' }
  const used = collectSecrets(page, given.password, given.pin)
  const registrations: string[] = []
  page.on('request', (request) => {
    if (request.url().endsWith('/api/v1/registrations')) registrations.push(request.method())
  })

  await page.goto('/welcome')
  await page.getByRole('link', { name: 'Register institute' }).click()
  await button(page, 'Continue').click()
  await expect(field(page, 'Institute name')).toBeFocused()
  await expectAccessible(page)
  await fill(page, { 'Institute name': 'Sunrise Hill School', 'Institute code': 'sunrise hill#1' })
  await expect(field(page, 'Institute code')).toHaveValue('sunrisehill1')
  await choose(page, 'Institute type', 'School (K-12)')
  await choose(page, 'Select board', 'CBSE')
  await fill(page, { 'School number': '040-2345 6789', 'School email': 'office@sunrise.example' })
  await button(page, 'Continue').click()

  const place = { District: 'Hyderabad', City: 'Hyderabad', 'Pin code': '500032' }
  await choose(page, 'State', 'Telangana')
  await fill(page, { ...place, Area: 'Gachibowli', Street: 'Lake Road' })
  await button(page, 'Continue').click()
  // The browser's back button returns to the previous step and does not leave the form.
  await expect(field(page, 'First name')).toBeVisible()
  await page.goBack()
  await expect(field(page, 'Area')).toHaveValue('Gachibowli')
  await button(page, 'Continue').click()

  await choose(page, 'Select role', 'Director')
  await choose(page, 'State', 'Telangana')
  await fill(page, { ...place, 'First name': 'Asha', 'Last name': 'Rao', Username: 'asha.rao' })
  await fill(page, {
    'Mobile number': '+91 90000 01234',
    Email: 'Asha.Rao@Sunrise.example',
    'Full address': '12 Lake Road',
  })
  await button(page, 'Continue').click()

  // The error about a wrong code disappears when the user leaves the step.
  await field(page, 'OTP digit 1 of 6').focus()
  await page.keyboard.type((await shownCode(page)) === '111111' ? '222222' : '111111')
  await expect(page.getByRole('alert')).toHaveText('Incorrect or expired code.')
  await button(page, 'Back').last().click()
  await expect(field(page, 'First name')).toHaveValue('Asha')
  await expect(page.getByRole('alert')).toHaveCount(0)
  await button(page, 'Continue').click()

  await expect(button(page, 'Create account')).toBeDisabled()
  await useShownCode(page, 'Verify code')
  await expect(page.getByText('Mobile verified')).toBeVisible()
  await fill(page, { 'Set new password': given.password, 'Re-enter password': given.password })
  for (const name of ['Set new PIN', 'Re-enter PIN']) {
    await page.getByRole('group', { name }).getByLabel('PIN digit 1').focus()
    await page.keyboard.type(given.pin)
  }
  // Each document opens in a new tab. Its back link closes the tab, so that the form keeps its values.
  for (const name of ['Terms & Conditions', 'Privacy Policy', 'Cookie Policy']) {
    const opened = page.waitForEvent('popup')
    await page.getByRole('link', { name }).click()
    const paper = await opened
    await expect(paper.getByRole('heading', { level: 1 })).toContainText(name)
    await expectAccessible(paper)
    const closed = paper.waitForEvent('close')
    // The tab may close before the click has reported its end.
    paper
      .getByRole('link', { name: 'Back to sign up' })
      .click()
      .catch(() => {})
    await closed
  }
  await page.getByRole('checkbox').check()
  await expectAccessible(page)
  await button(page, 'Create account').dblclick()

  await expect(page).toHaveURL('/pending-verification')
  expect(registrations).toEqual(['POST'])
  await expect(button(page, 'Copy Application ID')).toBeVisible()
  const id = (await page.locator('dd').first().textContent()) ?? ''
  const decide = (decision: string, data = {}) => page.request.post(`/dev/registrations/${id}/${decision}`, { data })

  // The review takes days: the applicant comes back in between.
  for (let visit = 0; visit < 2; visit++) {
    await page.goto('/')
    await expect(page).toHaveURL('/pending-verification')
    await expect(page.getByText(id)).toBeVisible()
  }
  await expectAccessible(page)

  // The application is declined while the applicant is signed out. The sign-in page then links to the application.
  await button(page, 'Sign out').click()
  await expect(page).toHaveURL('/welcome')
  await decide('reject', { reason: 'The institute code belongs to another school.' })
  await page.goto('/login')
  await page.getByRole('link', { name: 'See your application' }).click()
  await expectAccessible(page)
  await fill(page, { Email: 'asha.rao@sunrise.example', Password: 'Sunrise-Hill-7' })
  await page.keyboard.press('Enter')
  await expect(page.getByRole('alert')).toHaveText('Incorrect email or password.')
  await field(page, 'Password').fill(given.password)
  await page.keyboard.press('Enter')
  await expect(page.getByText('The institute code belongs to another school.').first()).toBeVisible()
  await field(page, 'Institute code').fill('sunrise-hill')
  await button(page, 'Resubmit application').click()
  await expect(page.getByText('Application resubmitted')).toBeVisible()
  await expect(page.getByText('Institute Under Review', { exact: true })).toBeVisible()

  await decide('approve')
  await button(page, 'Refresh status').click()
  await expect(page.getByText('Registration approved')).toBeVisible()
  await button(page, 'Enter dashboard').first().click()
  await expect(page).not.toHaveURL('/pending-verification')
  await page.reload()
  await expect(page.getByText('Sunrise Hill School').first()).toBeVisible()

  await expect.poll(() => keptOnDevice(page)).toContain('Sunrise Hill School')
  const found = await keptOnDevice(page)
  await expect.poll(() => used).toHaveLength(5)
  expect(tracesOf(used, found)).toEqual([])

  // After signing out, the device must not store who registered on it.
  await signOut(page)
  await expect.poll(() => keptOnDevice(page)).not.toMatch(/sunrise|asha/i)
})

test('somebody without a registration is told so, without a flood of reads', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/')
  await page.clock.install()
  let reads = 0
  page.on('request', (request) => {
    if (request.url().endsWith('/registrations/me')) reads++
  })
  await page.goto('/pending-verification')
  await expect(page.getByText('Registration not found for this account.').first()).toBeVisible()
  await untilQuiet(page)
  await page.clock.runFor(10_000)
  await untilQuiet(page)
  expect(reads).toBeLessThan(4)
  await expect(button(page, 'Retry')).toBeEnabled()
  await page.getByRole('link', { name: 'Back to Home' }).click()
  await expect(page).toHaveURL('/')
})
