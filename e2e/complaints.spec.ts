/*
 * Walks a complaint over the office's board in a browser, from the form to the archive, and checks
 * that the board stays right when a request fails, is repeated or comes from a second window. Each
 * test opens its own page through openAs and finds cards by the title it typed. Failures are
 * staged by routes set on the page just before the press they should hit, and waits for requests
 * or downloads start before the click that causes them.
 */
import { readFile } from 'node:fs/promises'
import { expect } from '@playwright/test'
import { databaseOffline, expectAccessible, test, untilQuiet } from './support.ts'

test('the office takes a complaint through its steps', async ({ openAs }) => {
  const title = 'Cold soup'
  const page = await openAs('vidya.hegde', '/complaints')
  const [dialog, cards] = [page.getByRole('dialog'), page.locator('.tv-kanban-grid')]
  // A card is looked up inside the list of its column, so clicking it also proves that the
  // complaint has moved there. Column labels are not statuses: a forwarded complaint lies under
  // "Under Review", a rejected one under "Resolved".
  const inColumn = (label: string) => cards.getByRole('list', { name: label }).getByRole('button', { name: title })
  const press = (name: string) => dialog.getByRole('button', { name, exact: true }).last().click()

  await page.getByRole('button', { name: 'New complaint' }).click()
  await dialog.getByLabel('Title').fill(title)
  await press('Create')
  await expect(dialog.getByText('Title and body are required')).toBeVisible()
  await dialog.getByLabel('Body').fill('Twice this week.')
  await press('Create')
  await expect(page.getByText('Complaint created')).toBeVisible()
  await expectAccessible(page)

  await inColumn('Pending').click()
  await expectAccessible(page)
  await press('Forward to Admin')
  await expect(page.getByText(/^Complaint .* moved to forwarded$/)).toBeVisible()
  await inColumn('Under Review').click()
  const steps = dialog.getByRole('group', { name: 'Next steps' })
  // With an array, toHaveText also checks the number and the order of the buttons, so a further
  // step in this group would fail here.
  await expect(steps.getByRole('button')).toHaveText(['Move to Review', 'Close complaint'])

  // The handler must be in place before the press, because the click does not finish while the
  // browser's question is open. Dismissing it must leave the complaint as it was.
  page.once('dialog', (question) => void question.dismiss())
  await press('Reject')
  await expect(dialog).toBeVisible()

  // Both the first request and the client's own retry have to fail before the error shows. After
  // these two the route is used up, and the later attempt reaches the server.
  await page.route('**/transition', databaseOffline, { times: 2 })
  page.once('dialog', (question) => void question.accept('Soup is served hot.'))
  await press('Reject')
  await expect(page.getByText('Database offline')).toBeVisible()
  await inColumn('Under Review').click()
  // The prompt must offer the reason that could not be sent before. The spaces added here must be
  // gone from the request checked below.
  page.once('dialog', (question) => void question.accept(` ${question.defaultValue()} `))
  const sent = page.waitForRequest('**/transition')
  await press('Reject')
  expect((await sent).postDataJSON()).toEqual({ status: 'rejected', response_note: 'Soup is served hot.' })
  await expect(page.getByText(/moved to rejected$/)).toBeVisible()
  await inColumn('Resolved').click()
  await expect(dialog).toContainText('Soup is served hot.')
  await expect(dialog.getByRole('button', { name: 'Mark Resolved' })).toBeDisabled()

  await press('Archive')
  await expect(page.getByText(/moved to archived$/)).toBeVisible()
  await expect(cards.getByText(title)).toHaveCount(0)
})

test('an unfinished complaint stays when another window sends one', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/complaints')
  // A page of the same context shares the sign-in, so the second window needs none of its own.
  const other = await page.context().newPage()
  await other.goto('/complaints')
  // Both forms are open and have a title before one of them is sent; otherwise there would be no
  // unfinished entry to lose.
  for (const [window, title] of [
    [page, 'Cold soup'],
    [other, 'Broken swing'],
  ] as const) {
    await window.getByRole('button', { name: 'New complaint' }).click()
    await window.getByLabel('Title').fill(title)
  }
  await other.getByLabel('Body').fill('Since Monday.')
  await other.getByRole('button', { name: 'Create', exact: true }).click()
  await expect(other.getByText('Complaint created')).toBeVisible()
  // The board behind the form has been loaded again.
  await expect(page.getByRole('button', { name: 'Broken swing', includeHidden: true })).toBeAttached()
  await expect(page.getByLabel('Title')).toHaveValue('Cold soup')
})

test('the privacy log lists the complaints of the board', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/complaints')
  await expect(page.getByRole('button', { name: /Fee receipt/ })).toBeVisible()
  const download = page.waitForEvent('download')
  await page.getByRole('button', { name: 'Privacy log' }).click()
  const file = await download
  expect(file.suggestedFilename()).toBe('complaints-privacy-log.csv')
  // The title starts with an equals sign, which a spreadsheet would read as a formula. The
  // apostrophe in front keeps it as text.
  expect(await readFile(await file.path(), 'utf8')).toContain(`,"'=Fee receipt",`)
})

test('a complaint that the browser has sent twice is reported until one of the two is deleted', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/complaints')
  // One press creates two complaints: the POST is fetched twice, and the page sees the second
  // answer alone. Other methods pass through, so the board can load both cards.
  await page.route('**/api/v1/complaints', async (route) => {
    if (route.request().method() !== 'POST') return route.continue()
    await route.fetch()
    return route.fulfill({ response: await route.fetch() })
  })
  const dialog = page.getByRole('dialog')
  await page.getByRole('button', { name: 'New complaint' }).click()
  await dialog.getByLabel('Title').fill('Broken gate')
  await dialog.getByLabel('Body').fill('It does not close.')
  await dialog.getByRole('button', { name: 'Create' }).click()
  const cards = page.getByRole('button', { name: 'Broken gate' })
  await expect(cards).toHaveCount(2)
  // The page looks for duplicates once it has nothing else to load.
  await untilQuiet(page)
  const strip = page.getByText('Saved twice: Broken gate.')
  await expect(strip).toBeVisible()

  await cards.first().click()
  await dialog.getByRole('button', { name: 'Delete' }).click()
  await expect(strip).toBeHidden()
  await expect(cards).toHaveCount(1)
})
