/*
 * Makes letters for students, publishes or discards them, and compares what the page says with the
 * requests that were sent. Faults are ordered from the development server before the press on
 * "Generate Documents", and the waits for a number of answers also start before their click. The
 * totals follow from the size of the class and from the retries, so a change in either changes the
 * numbers expected here.
 */
import { expect, type Page, type Response } from '@playwright/test'
import { changesSent, choose, expectAccessible, test } from './support.ts'

/**
 * The path is compared by its end. An empty path therefore matches each request of the given
 * method, which the check for deletions uses.
 */
const requestsTo = async (page: Page, path: string, method = 'POST') =>
  (await changesSent(page)).filter((request) => request.method === method && request.path.endsWith(path))

/**
 * Makes the next creation of a document fail. This takes two faults, because the client retries a failed request once.
 */
const failNextDraft = (page: Page) =>
  page.request.post('/dev/faults', {
    data: { method: 'POST', path: '/api/v1/documents/generated', status: 500, times: 2 },
  })

/** Waits for so many answers, however long they take: the documents of a class are sent one after another. */
const answersFrom = (page: Page, path: string, count: number) => {
  // The count goes down for matching answers only, because the address is tested first; failed
  // answers count too. With a count of 46, the 45th match leaves 1 and the 46th gives 0, which
  // ends the wait.
  let left = count
  return page.waitForResponse((answer) => answer.url().endsWith(path) && --left === 0)
}

async function selectClass(page: Page, level: string, section: string) {
  await choose(page, /^Class/, `Class ${level}`)
  await choose(page, /^Section/, section)
  // The button's name holds both choices, so the click waits until class and section have taken
  // effect.
  await page.getByRole('button', { name: `Select class ${level}-${section}` }).click()
}

test('a whole class gets its letters, also the student whose draft failed at first', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/documents')
  await page.getByRole('button', { name: /^Bonafide Letter/ }).click()
  await page.getByRole('button', { name: 'Continue to students' }).click()
  await selectClass(page, '10', 'A')
  await expect(page.getByText('45 selected · 45/45 in view')).toBeVisible()
  await expectAccessible(page)

  await failNextDraft(page)
  // One for each student, and one more for the draft that fails twice.
  const drafts = answersFrom(page, '/documents/generated', 46)
  // The second click of the pair must not start another batch; the total of 47 below would show
  // it.
  await page.getByRole('button', { name: 'Generate Documents' }).dblclick()
  await drafts
  await expect(page.getByText('Generated with 1 failure(s). Review before publishing.')).toBeVisible()
  await expect(page.getByText('Draft id: not created')).toBeVisible()
  await expectAccessible(page)

  await page.getByRole('button', { name: 'Retry failed (1)' }).click()
  await expect(page.getByText('Draft id: not created')).toBeHidden()
  // 45 first attempts, one automatic repeat and one press on "Retry failed" make 47.
  expect(await requestsTo(page, '/documents/generated')).toHaveLength(47)

  const published = answersFrom(page, '/transition', 45)
  await page.getByRole('button', { name: 'Publish all remaining' }).dblclick()
  await published
  await expect(page.getByText('Published 45 document(s)')).toBeVisible()
  expect(await requestsTo(page, '/transition')).toHaveLength(45)

  await page.getByRole('link', { name: 'Published', exact: true }).click()
  await page.getByPlaceholder('Student, number, template…').fill('uma joshi')
  await expect(page.getByRole('list', { name: 'Published documents' }).getByRole('button')).toHaveCount(1)
  await page.getByRole('button', { name: /^Uma Joshi.*Bonafide Letter/ }).click()
  await expectAccessible(page)
  const isFile = (answer: Response) => answer.headers()['content-type'] === 'application/pdf'
  // Listens on the whole context, so the file counts even if it is loaded in another tab.
  const file = page.context().waitForEvent('response', isFile)
  await page.getByRole('button', { name: 'Download' }).click()
  expect((await file).ok()).toBe(true)
})

test('a batch keeps its template, and what was discarded without network is not published later', async ({
  openAs,
}) => {
  const page = await openAs('vidya.hegde', '/documents')
  await page.getByRole('button', { name: 'Continue to students' }).click()
  const ticks = page.getByRole('list', { name: 'Students' }).getByRole('checkbox')
  await ticks.nth(0).check()
  await ticks.nth(1).check()
  await failNextDraft(page)
  await page.getByRole('button', { name: 'Generate Documents' }).click()
  await expect(page.getByText('0/2 published')).toBeVisible()

  // Archives the template while its batch is half done, so the retry has to be refused rather than
  // quietly use another template.
  await page.getByRole('button', { name: 'Archive Term Report' }).click()
  await expect(page.getByText('Archived "Term Report"')).toBeVisible()
  await page.getByRole('button', { name: 'Retry failed (1)' }).click()
  await expect(page.getByText('Documents can be made from active templates only.')).toBeVisible()
  const drafts = await requestsTo(page, '/documents/generated')
  // The fault hit the first student, so the retry must send the same body as the very first
  // request, template included.
  expect(drafts.at(-1)!.body).toEqual(drafts[0]!.body)

  await page.context().setOffline(true)
  await page.getByRole('button', { name: 'Publish all remaining' }).click()
  // The two failures are the whole batch: the student without a draft and the one whose publishing
  // found no network.
  await expect(page.getByText('Published 0, failed 2. Retry only failed items.')).toBeVisible()
  const waiting = page.getByRole('button', { name: 'Show changes' })
  // A failed publication must not be kept for later, so no waiting change is shown. The deletion
  // after "Discard" is kept, and brings the button up.
  await expect(waiting).toBeHidden()
  await page.getByRole('button', { name: 'Cancel' }).click()
  await page.getByRole('button', { name: 'Discard' }).click()
  await expect(waiting).toBeVisible()

  await page.context().setOffline(false)
  // Just one of the two students had a draft, so one deletion is sent when the network is back.
  // Polling is needed because it goes out some time after the reconnect.
  await expect.poll(async () => (await requestsTo(page, '', 'DELETE')).length).toBe(1)
  expect(await requestsTo(page, '/transition')).toEqual([])
})
