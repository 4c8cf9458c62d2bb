/*
 * Checks which pages and which institute a user ends up with when the role, the institute or the
 * session changes. The tests work in a signed-in browser, replace single answers of the service
 * where a case needs it, and compare the URL, the menu and the stored session. Some of them start
 * on a plain image, so that their routes and the fake clock are in place before the app itself
 * loads.
 */
import { expect, type Page } from '@playwright/test'
import { choose, keptOnDevice, serviceOf, signOut, test, untilQuiet } from './support.ts'

/**
 * Returns a live list that keeps growing: each later navigation adds its path, without the query.
 * Changes of the URL within the app count too, so redirects become visible.
 */
const addresses = (page: Page) => {
  const seen: string[] = []
  page.on('framenavigated', (frame) => seen.push(new URL(frame.url()).pathname))
  return seen
}

test('a role without the home page sees only its own page, also after a reload', async ({ openAs }) => {
  const page = await openAs('ravi.das')
  await expect(page).toHaveURL(/\/student-attendance/)
  const menu = page.getByRole('navigation').first()
  await expect(menu.getByRole('link')).toHaveCount(1)

  // Recording starts once the first page is open, so the list holds only what the visit to /fees
  // and the reload cause.
  const seen = addresses(page)
  const refused: string[] = []
  page.on('response', (response) => response.status() === 403 && refused.push(response.url()))
  await page.goto('/fees')
  await expect(page).toHaveURL(/\/student-attendance/)
  await untilQuiet(page)
  await page.reload()
  await expect(menu.getByRole('link')).toHaveCount(1)
  await untilQuiet(page)
  // The final URL alone would not reveal a redirect loop that ends by chance on the right page.
  // The limit of fewer than 8 navigations does.
  expect(seen.length).toBeLessThan(8)
  // The forbidden page was never rendered, because it would have sent requests that the service refuses.
  expect(refused).toEqual([])
})

test('a page that the role has lost is left when the user comes back to the window', async ({ openAs }) => {
  const page = await openAs('sunil.pillai', '/logo.svg')
  // The clock is replaced before the app loads, so that its timers and times follow the jump made
  // below.
  await page.clock.install()
  await page.goto('/fees')
  const menu = page.getByRole('complementary').getByRole('navigation')
  await expect(menu.getByRole('link', { name: 'Fees' })).toBeVisible()

  // The real answer is fetched and only its permissions are replaced. The route is added after
  // Fees has appeared in the menu, so the loss can only come from a later read.
  await page.route('**/me/access/permissions?*', async (route) => {
    const response = await route.fetch()
    const { data } = await response.json()
    await route.fulfill({ response, json: { data: { ...data, permissions: { '/': 'read', '/students': 'read' } } } })
  })
  await page.clock.fastForward(11_000)
  // The dispatched event stands in for the user’s return to the window. It comes after the 11
  // seconds, so that the return happens with older permissions.
  await page.evaluate(() => window.dispatchEvent(new Event('focus')))
  await expect(page).toHaveURL('/')
  await expect(page.getByText('Fees is not available to your role.').first()).toBeVisible()
  await expect(menu.getByRole('link', { name: 'Fees' })).toHaveCount(0)
})

test('a member of two institutes changes to the other and stays there', async ({ openAs }) => {
  const page = await openAs('arjun.menon')
  await choose(page, 'Select institute…', /Neemgrove/)
  await page.getByRole('button', { name: /NEEMGROVE/ }).press('Enter')
  await expect(page.getByRole('option', { name: /Neemgrove/ })).toBeFocused()
  // The list opens with the focus on the current institute, so one step down reaches the other.
  await page.keyboard.press('ArrowDown')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('button', { name: 'PEEPAL-JC' })).toBeVisible()
  await page.reload()
  await expect(page.getByRole('button', { name: 'PEEPAL-JC' })).toBeVisible()
})

test('a role that closes the page in one institute does not follow into the next', async ({ openAs }) => {
  const page = await openAs('arjun.menon', '/logo.svg')
  const nothing = { accessRoleId: null, permissions: {}, assignedSectionKeys: [] }
  const desk = { ...nothing, accessRoleId: 'desk', permissions: { '/students': 'read' } }
  let firstInstitute = ''
  await page.route('**/me/access/permissions?*', (route) => {
    const url = route.request().url()
    // The first URL asked for is remembered and stands for the first institute. It gets the desk
    // role with /students alone, and a request with any other URL gets no role.
    firstInstitute ||= url
    return route.fulfill({ json: { data: url === firstInstitute ? desk : nothing } })
  })
  await page.goto('/students')
  await page.getByRole('button', { name: 'Neemgrove School' }).click()
  const menu = page.getByRole('navigation', { name: 'Main navigation' })
  await expect(menu.getByRole('link')).toHaveCount(1)

  const seen = addresses(page)
  await choose(page, /NEEMGROVE/, /Peepal Bank/)
  await expect(menu.getByRole('link', { name: 'Teachers' })).toBeVisible()
  // The list must be empty: changing the institute may not leave /students even for a moment,
  // although the menu has changed.
  expect(seen).toEqual([])
})

test('a user who registered one institute and works in another stays in the latter', async ({ openAs }) => {
  const page = await openAs('arjun.menon')
  await page.getByRole('button', { name: 'Neemgrove School' }).click()
  await page.getByRole('button', { name: /NEEMGROVE/ }).click()
  // The session is read while Neemgrove is still open. The registration below therefore names the
  // institute that the user leaves in the next step.
  const { userId, instituteId } = await page.evaluate(() => JSON.parse(localStorage['tv_admin_session_v1']))
  await page.getByRole('option', { name: /Peepal Bank/ }).click()
  await expect(page.getByRole('button', { name: 'PEEPAL-JC' })).toBeVisible()

  const payload = { instituteName: 'Neemgrove School' }
  const registration = { applicantUserId: userId, status: 'approved', instituteId, payload }
  await page.route('**/registrations/me', (route) => route.fulfill({ json: { data: registration } }))
  await page.goto('/pending-verification')
  await expect(page.getByText('Registration approved')).toBeVisible()
  // The page gets time to react to the approval before it is left. Otherwise a late switch to the
  // registered institute could go unnoticed.
  await untilQuiet(page)
  await page.goto('/')
  await expect(page.getByRole('button', { name: 'PEEPAL-JC' })).toBeVisible()
})

test('signing out without network ends the session in every tab and leaves nothing', async ({ openAs }) => {
  const page = await openAs('vidya.hegde')
  // Both tabs belong to one context and share its storage. The second one is never touched again,
  // so its move to /welcome has to come from the sign-out in the first.
  const otherTab = await page.context().newPage()
  await otherTab.goto('/')
  await expect(otherTab.getByRole('complementary')).toContainText('Neemgrove School')

  await page.bringToFront()
  await page.context().setOffline(true)
  await signOut(page)
  await expect(otherTab).toHaveURL('/welcome')
  await page.context().setOffline(false)
  await expect.poll(() => keptOnDevice(page)).toBe('')
  await page.goto('/')
  await expect(page).toHaveURL('/welcome')
})

test('an applicant waits through an outage and a reload, and enters once approved', async ({ openAs }) => {
  const page = await openAs('devika.shah@lotuspond.example', '/logo.svg')
  await page.clock.install()
  // Store the session that the registration has left on the applicant's device.
  await page.evaluate(() => {
    // The id and email are taken from the stored Supabase session, so that both entries describe
    // the same user.
    const { user } = JSON.parse(localStorage.getItem('tavrin.admin.supabase.auth.v1')!)
    const session = { userId: user.id, email: user.email, name: 'Devika Shah', authSource: 'api', isVerified: false }
    localStorage.setItem('tv_admin_session_v1', JSON.stringify(session))
  })

  // The page asks for the registration every 30 seconds. A request that still waits for its answer would time out.
  const nextTry = async () => {
    await untilQuiet(page)
    await page.clock.fastForward(30_000)
  }
  const registration = '**/api/v1/registrations/me'
  // With the status unknown, the app must keep showing that it is loading. It may neither enter
  // nor decide that there is no registration.
  await page.route(registration, (route) => route.fulfill({ status: 500 }))
  await page.goto('/')
  await expect(page.getByText('Loading institute registration status…')).toBeVisible()
  await page.unroute(registration)
  await nextTry()
  await expect(page).toHaveURL('/pending-verification')
  await page.reload()
  await expect(page.getByRole('button', { name: 'Copy Application ID' })).toBeVisible()
  await expect(page).toHaveURL('/pending-verification')

  const { get } = await serviceOf(page)
  // This request is sent outside the page, which therefore learns of the approval only when it
  // asks again after the next 30 seconds.
  await page.request.post(`/dev/registrations/${(await get('/registrations/me')).id}/approve`)
  await nextTry()
  await expect
    .poll(() => page.evaluate(() => localStorage.getItem('tv_admin_session_v1')))
    .toContain('"isVerified":true')
  await page.goto('/')
  await expect(page.getByRole('complementary')).toContainText('Devika Shah')
})
