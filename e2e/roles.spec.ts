/*
 * Checks that the rights of a role decide which pages, menu entries, buttons and requests a user
 * gets, and that changed rights take effect in windows that are already open. Several tests use
 * two users at once: one changes a role or login, the other sees the result. Others rewrite the
 * answer to the permissions request to give a user rights that no role has to be created for.
 * Absence is mostly checked after something else on the page is visible or the page is quiet,
 * because an unfinished page would pass too.
 */
import { expect, type Page } from '@playwright/test'
import { choose, expectAccessible, holdBack, keptOnDevice, rowOf, serviceOf, test, untilQuiet } from './support.ts'

const PASSWORD = 'Mango-tree-7'
const PIN = '471108'

/**
 * The heading must match exactly, so a role whose name merely contains the given one is not
 * picked.
 */
const roleCard = (page: Page, name: string) =>
  page.getByRole('listitem').filter({ has: page.getByRole('heading', { name, exact: true }) })

/**
 * Walks through a first sign-in: institute, identifier, mobile code, password and PIN. The
 * password and PIN are the constants that the principal enters for the login, so the login must
 * have been created with them before.
 */
async function signInFirstTime(page: Page, identifier: string) {
  await page.goto('/login')
  await choose(page, /Select institute|Neemgrove/, /^Neemgrove School/)
  await page.getByRole('button', { name: 'Continue' }).click()
  await page.getByLabel('Email or mobile').fill(identifier)
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'Use this code' }).click()
  await page.getByRole('button', { name: 'Verify mobile code' }).click()
  await page.getByLabel(/^Password/).fill(PASSWORD)
  await page.keyboard.press('Enter')
  await page.getByLabel(/^PIN/).fill(PIN)
  await page.keyboard.press('Enter')
}

// `clerk` is the plain page, on which nobody is signed in. It stays unused until the principal has
// created the login.
test('a new clerk finds exactly the pages that the principal has ticked', async ({ openAs, page: clerk }) => {
  const principal = await openAs('vidya.hegde', '/permissions')
  const dialog = principal.getByRole('dialog')
  await principal.getByRole('button', { name: 'Create role' }).click()
  await dialog.getByLabel('Role name').fill('Front desk')
  for (const name of ['Students', 'Fees', 'Complaints'])
    await dialog.getByRole('checkbox', { name, exact: true }).check()
  await dialog.getByRole('group', { name: 'Fees access level' }).getByRole('button', { name: 'Read' }).click()
  await expectAccessible(principal)
  // The double click must not create the role twice. With two cards of that name, the next click
  // on `roleCard` would fail because its locator matches more than one element.
  await dialog.getByRole('button', { name: 'Create role' }).dblclick()

  await roleCard(principal, 'Front desk').getByRole('button', { name: 'Manage assigned teachers' }).click()
  await dialog.getByRole('button', { name: 'Add teacher' }).click()
  await dialog.getByLabel('Staff').fill('tarun')
  await principal.getByRole('option', { name: /Tarun/ }).click()
  await dialog.getByLabel('Admin-set password').fill(PASSWORD)
  // Typed with capitals, but saved in lower case, as the check of the stored data shows. The clerk
  // signs in with the lower-case form.
  await dialog.getByLabel('Username').fill('Front.Desk')
  await dialog.getByRole('textbox', { name: /^PIN/ }).fill(PIN)
  await expectAccessible(principal)
  await dialog.getByRole('button', { name: 'Assign', exact: true }).dblclick()
  await dialog.getByRole('button', { name: 'Show password & PIN' }).click()
  await expect(dialog).toContainText(PASSWORD)
  await dialog.getByRole('button', { name: 'Done' }).click()
  // A count of one also shows that the double click on Assign made a single login.
  await expect(roleCard(principal, 'Front desk')).toContainText('1 user')
  await expect(principal.getByRole('main')).not.toContainText(PASSWORD)
  // The page saves its data up to a second later. Wait until it has saved the new login.
  await expect.poll(() => keptOnDevice(principal)).toContain('"username":"front.desk"')
  // This has to follow the poll. Before the page has saved the login, the stored data could lack
  // the password and PIN simply because nothing was written yet.
  expect(await keptOnDevice(principal)).not.toMatch(new RegExp(`${PASSWORD}|${PIN}`))

  await signInFirstTime(clerk, 'front.desk')
  const menu = clerk.getByRole('navigation', { name: 'Main navigation' })
  await expect(menu.getByRole('link')).toHaveText(['Students'])
  // The sections are buttons and only the open one lists its links. Opening Communications closes
  // People, so each check finds a single link.
  await expect(menu.getByRole('button')).toHaveText(['People', 'Communications', 'Services'])
  await menu.getByRole('button', { name: 'Communications' }).click()
  await expect(menu.getByRole('link')).toHaveText(['Complaints'])
  await menu.getByRole('button', { name: 'Services' }).click()
  await expect(menu.getByRole('link')).toHaveText(['Fees'])

  // The search has no result as long as the list of students is loading, page by page.
  await untilQuiet(clerk)
  await clerk.keyboard.press('Control+k')
  const search = clerk.getByRole('dialog', { name: 'Search' })
  await search.getByRole('combobox').fill('Fee')
  await expect(search.getByRole('option').first()).toContainText('Fee')
  await search.getByRole('combobox').fill('Timetable')
  await expect(search).toContainText('No results')

  await clerk.goto('/teachers')
  await expect(clerk.getByText('Teachers is not available to your role.').first()).toBeVisible()
  // The ticked pages do not include Home, so the refused clerk lands on Students instead of `/`.
  await expect(clerk).toHaveURL('/students')
})

test('nobody becomes a principal because the role of a new login was left open', async ({ openAs }) => {
  const principal = await openAs('vidya.hegde', '/permissions')
  const dialog = principal.getByRole('dialog')
  await principal.getByRole('button', { name: 'Assign teacher / staff' }).click()
  await dialog.getByLabel('Staff').fill('tarun')
  await principal.getByRole('option', { name: /Tarun/ }).click()
  await dialog.getByLabel('Admin-set password').fill(PASSWORD)
  await dialog.getByLabel('Username').fill('Front.Desk')
  await dialog.getByRole('textbox', { name: /^PIN/ }).fill(PIN)
  await dialog.getByRole('button', { name: 'Assign', exact: true }).click()
  // The role is the only field left open, and the form names it instead of choosing one itself.
  await expect(dialog.getByRole('button', { name: /^Role/ })).toHaveAccessibleDescription(/Select a role\.$/)
})

// There are two ways to lose the access: taking Roles out of the own role, or giving the own login
// a role without it. The test tries both, and both must end with the same message.
test('nobody locks themselves out of the roles', async ({ openAs }) => {
  const principal = await openAs('vidya.hegde', '/permissions')
  const dialog = principal.getByRole('dialog')
  await roleCard(principal, 'Principal').getByRole('button', { name: 'Edit role' }).click()
  await dialog.getByRole('checkbox', { name: 'Roles', exact: true }).uncheck()
  await dialog.getByRole('button', { name: 'Save changes' }).click()
  await expect(dialog).toContainText('You would lock yourself out of Roles.')
  await dialog.getByRole('checkbox', { name: 'Roles', exact: true }).check()
  await principal.keyboard.press('Escape')

  await principal.getByRole('button', { name: 'Actions for Vidya Hegde' }).click()
  // The exact list proves that the own login cannot be suspended here. For another user, the same
  // menu offers Suspend.
  await expect(principal.getByRole('menuitem')).toHaveText(['Edit login or role'])
  await principal.getByRole('menuitem').click()
  await choose(dialog, /^Role/, 'Fee viewer')
  await dialog.getByRole('button', { name: 'Save changes' }).click()
  await expect(dialog).toContainText('You would lock yourself out of Roles.')
})

test('a change of rights reaches the open window of whoever has the role, and a suspension ends it', async ({
  openAs,
}) => {
  // The image opens the origin without starting the app. The clock can then be replaced before the
  // app sets its first timer, which `fastForward` could not move otherwise.
  const clerk = await openAs('sunil.pillai', '/logo.svg')
  await clerk.clock.install()
  await clerk.goto('/fees')
  const menu = clerk.getByRole('navigation', { name: 'Main navigation' })
  await expect(menu.getByRole('link', { name: 'Fees' })).toBeVisible()
  // The clerk does nothing: the page notices the change by itself. Until the clock has moved on, it gets no answers:
  // it might notice the change earlier, and its message would then be over.
  const laterNotice = async (change: () => Promise<void>) => {
    const letGo = await holdBack(clerk, '**/api/v1/**')
    await change()
    // Moves the page's clock by 20 seconds, so timers that are due by then fire without a real
    // wait.
    await clerk.clock.fastForward(20_000)
    letGo()
  }

  const principal = await openAs('vidya.hegde', '/permissions')
  const dialog = principal.getByRole('dialog')
  await roleCard(principal, 'Fee viewer').getByRole('button', { name: 'Edit role' }).click()
  // Swapping Fees for Leave takes away the page that the clerk has open and grants another, so one
  // save tests both directions.
  await dialog.getByRole('checkbox', { name: 'Fees', exact: true }).uncheck()
  await dialog.getByRole('checkbox', { name: 'Leave', exact: true }).check()
  await laterNotice(async () => {
    await dialog.getByRole('button', { name: 'Save changes' }).click()
    await expect(principal.getByText('Role updated')).toBeVisible()
  })
  await expect(clerk.getByText('Fees is not available to your role.').first()).toBeVisible()
  await expect(clerk).toHaveURL('/')
  // The menu opens the section of the new page, and would close one that was opened before.
  await expect(menu.getByRole('link', { name: 'Home' })).toBeVisible()
  await menu.getByRole('button', { name: 'Services' }).click()
  await expect(menu.getByRole('link')).toHaveText(['Leave'])

  await principal.getByRole('button', { name: 'Actions for Sunil Pillai' }).click()
  await laterNotice(async () => {
    await principal.getByRole('menuitem', { name: 'Suspend' }).click()
    await expect(principal.getByText('User suspended')).toBeVisible()
  })
  // A changed role leaves the clerk inside the app. A suspension leads out of it, to the welcome
  // page.
  await expect(clerk).toHaveURL('/welcome')
  await expect(clerk.getByText('This account does not have active Tavrin Admin access.').first()).toBeVisible()
})

test('a page that was granted since the last visit opens at once, and others are refused', async ({ openAs }) => {
  const clerk = await openAs('sunil.pillai', '/fees')
  await expect(clerk.getByRole('heading', { name: 'Fees', level: 1 })).toBeVisible()
  // The principal changes the role directly through the service, without the roles page, while the
  // clerk's window stays on Fees.
  const principal = await serviceOf(await openAs('vidya.hegde'))
  const roles = await principal.get(`/access-roles?institute_id=${principal.instituteId}`)
  const { id, permissions } = roles.find(({ name }: { name: string }) => name === 'Fee viewer')
  // The present rights are sent along with the new one, so the role gains Leave and keeps the
  // rest.
  await principal.update(`/access-roles/${id}`, { permissions: { ...permissions, '/leave': 'read' } })

  // This is a fresh load. The rights known from the visit to Fees do not contain Leave yet, so the
  // page must not refuse on their word alone.
  await clerk.goto('/leave')
  await expect(clerk.getByRole('heading', { name: 'Leave', level: 1 })).toBeVisible()
  await clerk.goto('/teachers')
  await expect(clerk.getByText('Teachers is not available to your role.').first()).toBeVisible()
  await expect(clerk).toHaveURL('/')
  // Without a connection, the rights of the last visit decide.
  await clerk.route('**/api/v1/**', (route) => route.abort())
  await clerk.goto('/teachers')
  await expect(clerk).toHaveURL('/')
})

test('a user without any page is told whom to ask, and is redirected once a page is allowed', async ({ openAs }) => {
  const clerk = await openAs('sunil.pillai', '/logo.svg')
  // The route handler reads this object anew for each answer. Assigning `open.permissions` later
  // therefore changes what the next request returns, without a second route.
  const open = { permissions: {} as Record<string, string>, instituteWide: false, assignedSectionKeys: [] }
  await clerk.route('**/me/access/permissions?*', async (route) => {
    const { data } = await (await route.fetch()).json()
    await route.fulfill({ json: { data: { ...data, ...open } } })
  })
  await clerk.clock.install()
  await clerk.goto('/students')
  await expect(clerk.getByText('No pages are available to your role yet')).toBeVisible()
  open.permissions = { '/students': 'read' }
  // Nothing is clicked or reloaded. Only the page's own timers can make it ask again and find that
  // Students is allowed.
  await clerk.clock.fastForward(20_000)
  await expect(clerk).toHaveURL('/students')
})

test('an unknown URL shows the 404 page, also to a role without the home page', async ({ openAs }) => {
  // The path is misspelt on purpose of the test: it must lead to the 404 heading and not to a
  // redirect.
  const coordinator = await openAs('ravi.das', '/attendence')
  await expect(coordinator.getByRole('heading', { name: '404' })).toBeVisible()
})

test('the pages of a limited role send no requests that the service refuses', async ({ openAs }) => {
  // Opening the image first leaves time to attach the listener before the app sends its first
  // request.
  const coordinator = await openAs('kavita.joshi', '/logo.svg')
  const refused: string[] = []
  coordinator.on('response', (answer) => {
    if (answer.status() === 403) refused.push(answer.url())
  })
  for (const path of ['/', '/marks?bucket=published', '/classes', '/academic-management?view=settings']) {
    await coordinator.goto(path)
    await expect(coordinator.getByRole('main').getByRole('heading').first()).toBeVisible()
    // A refusal may come late, after the heading is visible. Moving on at once could cut off such
    // a request.
    await untilQuiet(coordinator)
  }
  expect(refused).toEqual([])
  // Only users who may create reports can export this file.
  await coordinator.goto('/academic-management?view=years')
  await expect(coordinator.getByRole('heading', { name: 'Select academic year to view' })).toBeVisible()
  await untilQuiet(coordinator)
  await expect(coordinator.getByRole('button', { name: 'CSV (server)' })).toHaveCount(0)
})

test('Home lists drivers’ stops for review only to users who may decide on them', async ({ openAs }) => {
  const deputy = await openAs('farida.khan', '/logo.svg')
  const accept = deputy.getByRole('button', { name: 'Accept', exact: true })
  // These two entries replace all rights of the user. The handler sends the object as it is at
  // that moment, so the change to `read` below takes effect with the reload.
  const permissions = { '/': 'full', '/transport': 'full' }
  await deputy.route('**/me/access/permissions?*', async (route) => {
    const { data } = await (await route.fetch()).json()
    await route.fulfill({ json: { data: { ...data, permissions } } })
  })
  await deputy.goto('/')
  await expect(accept.first()).toBeVisible()
  permissions['/transport'] = 'read'
  await deputy.reload()
  // The emergencies stay visible with read access, which shows that the transport part has loaded
  // and only the right to decide is gone.
  await expect(deputy.getByRole('heading', { name: 'Transport emergencies' })).toBeVisible()
  await untilQuiet(deputy)
  await expect(accept).toHaveCount(0)
})

test('no link leads to a page that is closed to the user’s role', async ({ openAs }) => {
  const monitor = await openAs('joseph.mathew', '/leave')
  await expect(monitor.getByRole('button', { name: 'Leave history' })).toBeVisible()
  await untilQuiet(monitor)
  await expect(monitor.getByRole('link', { name: 'Leave reports' })).toHaveCount(0)
  // The counter-check: the principal does see a link of this name, so its absence for the monitor
  // is not due to a changed label.
  const principal = await openAs('vidya.hegde', '/leave')
  await expect(principal.getByRole('link', { name: 'Leave reports' })).toBeVisible()
})

test('an administrator cannot give away the own rights, and a role ticked again stays the first', async ({
  openAs,
}) => {
  const page = await openAs('arjun.menon', '/modules')
  await choose(page, 'Select institute…', /Neemgrove/)
  await expect(page.getByRole('button', { name: 'Neemgrove School' })).toBeVisible()
  await page.getByRole('switch', { name: 'Accounts' }).click()
  await page.goto('/accounts')
  await page.getByRole('button', { name: 'Actions for Arjun Menon' }).click()
  await page.getByRole('menuitem', { name: 'Edit' }).click()
  const dialog = page.getByRole('dialog')
  // Teacher is ticked first, so a role remains when the administrator role is unticked. The
  // refusal is then about the lost access and not about an empty selection.
  await dialog.getByRole('checkbox', { name: /^Teacher/ }).check()
  await dialog.getByRole('checkbox', { name: /^Institute administrator/ }).uncheck()
  await dialog.getByRole('button', { name: 'Save' }).click()
  await expect(dialog).toContainText('You would lose your own access.')
  await dialog.getByRole('checkbox', { name: /^Institute administrator/ }).check()
  await dialog.getByRole('button', { name: 'Save' }).click()
  // The administrator role was ticked after Teacher and is still listed first, so the order does
  // not follow the order of the clicks.
  await expect(rowOf(page, 'Arjun Menon')).toContainText('Institute admin, teacher')
})
