/*
 * Drives the teacher cards and the profile dialog behind them. The tests cover a teacher's stay
 * from onboarding to deletion, a change made in a second browser page that must reach the first,
 * and a list that fails and then recovers. `card` finds a teacher on the page and `inDialog` a
 * button in the open dialog, so the steps alternate between the two. The first test depends on its
 * order, as its search text stays in place until the end.
 */
import { expect, type Page } from '@playwright/test'
import { choose, databaseOffline, expectAccessible, test } from './support.ts'

const card = (page: Page, name: string) => page.getByRole('button', { name: `View ${name} profile` })
/**
 * Without `exact`, a name would match as a part of longer ones, so `Delete` would also find
 * `Delete teacher`. The dialog's scope leaves out buttons of the page behind it.
 */
const inDialog = (page: Page, name: string) => page.getByRole('dialog').getByRole('button', { name, exact: true })

test('a teacher is onboarded with classes, keeps the homeroom when only the name changes, and leaves', async ({
  openAs,
}) => {
  const page = await openAs('vidya.hegde', '/teachers')
  await page.getByRole('button', { name: 'Add Teacher' }).click()
  const dialog = page.getByRole('dialog', { name: 'Onboard teacher' })
  // The pattern is anchored because a plain `Name` would match `Surname` as well.
  await dialog.getByRole('textbox', { name: /^Name/ }).fill('Zarina')
  await dialog.getByLabel('Surname').fill('Qureshi')
  await dialog.getByLabel('Mobile number').fill('+91 98111 00077')
  await dialog.getByLabel('Physics').check()
  // A subject is ticked but no class, which the dialog must refuse.
  await inDialog(page, 'Onboard').click()
  await expect(page.getByText('Assign subject classes and/or pick one homeroom class')).toBeVisible()

  // Escape asks before it discards what was typed.
  await page.keyboard.press('Escape')
  await inDialog(page, 'Keep editing').click()
  await dialog.getByLabel('Class 9 · Section A').check()
  await dialog.getByLabel('Class 10 · Section A').check()
  await expectAccessible(page)
  await inDialog(page, 'Onboard').click()
  // One subject in two sections, 9 A and 10 A, gives the 2 class links.
  await expect(page.getByText('Zarina Qureshi onboarded · 2 class links ready for Harbelle')).toBeVisible()

  await page.getByPlaceholder('Search name, role, or subject…').fill('zarina')
  // Wait until the other cards are gone, because the card is then rendered again.
  await expect(page.getByRole('button', { name: /^View .+ profile$/ })).toHaveCount(1)
  await card(page, 'Zarina Qureshi').press('Enter')
  await inDialog(page, 'Edit profile').click()
  // Class 9 B is the only section without a class teacher.
  await choose(page.getByRole('dialog'), 'Class teacher (homeroom)', 'Class 9 · Section B')
  await inDialog(page, 'Save changes').click()
  await expect(page.getByRole('definition').filter({ hasText: 'Class 9 · Section B' })).toBeVisible()

  await inDialog(page, 'Edit profile').click()
  await page.getByRole('dialog').getByLabel('Full name').fill('Zarina Khan')
  const [request] = await Promise.all([
    page.waitForRequest((sent) => sent.method() === 'PATCH'),
    inDialog(page, 'Save changes').click(),
  ])
  // The homeroom chosen a moment ago is not in the body, so a new name neither repeats nor clears
  // it.
  expect(request.postDataJSON()).toEqual({ display_name: 'Zarina Khan' })
  await expect(page.getByRole('dialog').getByText('Zarina Khan', { exact: true })).toBeVisible()

  await inDialog(page, 'Delete').click()
  await inDialog(page, 'Delete teacher').click()
  // The search for `zarina` still applies, so deleting its one match leaves an empty list.
  await expect(page.getByText('No teachers found')).toBeVisible()
})

test('a card follows what a colleague changes, also once its profile was open', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/teachers?q=Abhay+Thomas')
  // A page of the same context shares the session and the test's data, so its changes are visible
  // to the first page.
  const colleague = await page.context().newPage()
  // The profile must have been read before the dialog closes, otherwise the card would not be
  // tested after an opened profile. The `$` after the 36 characters of the id keeps the list
  // request, which has a query, from matching.
  await Promise.all([page.waitForResponse(/teachers\/[\da-f-]{36}$/), card(page, 'Abhay Thomas').click()])
  await inDialog(page, 'Close').click()

  await colleague.goto('/teachers?q=Abhay+Thomas')
  await card(colleague, 'Abhay Thomas').click()
  await inDialog(colleague, 'Edit profile').click()
  await choose(colleague.getByRole('dialog'), 'Status', 'On leave')
  await inDialog(colleague, 'Save changes').click()
  // The first page is not reloaded, so the new status has to reach it without help.
  await expect(page.getByRole('listitem').filter({ has: card(page, 'Abhay Thomas') })).toContainText('On leave')
})

test('a list that cannot be read says why and can be tried again', async ({ openAs }) => {
  // The image lets the user sign in without opening the teachers page, so the failing route is in
  // place before that page reads its list.
  const page = await openAs('vidya.hegde', '/logo.svg')
  await page.route('**/api/v1/teachers?*', databaseOffline)
  await page.goto('/teachers')
  await expect(page.getByText('Database offline')).toBeVisible()
  // The route has to go first, or the second attempt would get the same error.
  await page.unroute('**/api/v1/teachers?*')
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect(card(page, 'Abhay Thomas')).toBeVisible()
  await expectAccessible(page)
})
