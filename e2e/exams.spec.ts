/*
 * Plans an exam for several classes, reorders and publishes its timetable, and checks when
 * deleting an exam needs a confirmation. The first test builds up one exam, so its later steps
 * need the draft saved earlier. The second reads its expected numbers from the service instead of
 * fixing them, and then replaces an answer to reach the case without marks sheets.
 */
import { expect } from '@playwright/test'
import { expectAccessible, press, serviceOf, test } from './support.ts'

test('an exam for several classes is planned, put in order and published', async ({ openAs }) => {
  const name = 'Mock exam'
  const page = await openAs('vidya.hegde', '/exams')
  await expect(page.getByRole('link', { name: 'Pre-board' })).toBeVisible()
  await expectAccessible(page)

  await press(page, 'Create exam')
  const dialog = page.getByRole('dialog').first()
  await dialog.getByLabel('Exam name').fill(name)
  // A Saturday, followed by a Sunday and Republic Day.
  await dialog.getByLabel('Start date').fill('2032-01-24')
  await dialog.getByLabel('Start date').press('Tab')
  for (const subject of ['English', 'Hindi', 'Science']) {
    await dialog.getByRole('checkbox', { name: subject, exact: true }).check()
  }
  await press(page, 'Change')
  await page.getByRole('checkbox', { name: /^Class 9 / }).check()
  await page.getByRole('button', { name: /^OK/ }).click()
  await expectAccessible(page)
  await press(page, 'Preview')
  // Subjects take the days in the order they were ticked, and days without school are skipped:
  // English on the 24th, nothing on the 25th and 26th, Hindi on the 27th, Science on the 28th.
  await expect(dialog.getByRole('listitem')).toHaveText([/English.*24 Jan/, /Hindi.*27 Jan/, /Science.*28 Jan/])
  await expect(dialog).toContainText('Class 1 · Sec A, Class 9 · Sec A')
  await press(page, 'Save as draft')

  await page.getByRole('link', { name }).click()
  await expect(page.getByText('Class 1 · Sec A, Class 9 · Sec A, Class 9 · Sec B')).toBeVisible()
  await press(page, 'Edit')
  await page
    .getByRole('listitem')
    .filter({ hasText: 'Science' })
    .getByRole('button', { name: 'Move up' })
    .press('Enter')
  // The second Enter goes to whatever has the focus. Only if the focus moves along with the
  // Science row does it climb twice, from third to first.
  await page.keyboard.press('Enter')
  await expectAccessible(page)
  // The wait for the request starts together with the press; started afterwards, it could miss the
  // request.
  const [change] = await Promise.all([page.waitForRequest((sent) => sent.method() === 'PATCH'), press(page, 'Save')])
  // Only the changed field may be sent, so that saving a new order does not overwrite the rest of
  // the exam.
  expect(Object.keys(change.postDataJSON())).toEqual(['subject_schedules'])
  // The dates stay in place and the subjects move across them. The first entry is the header row.
  await expect(page.getByRole('row')).toHaveText([/Date/, /24 Jan.*Science/, /27 Jan.*English/, /28 Jan.*Hindi/])

  await press(page, 'Publish timetable')
  await expect(page.getByText(/^Timetable published/)).toBeVisible()
  await expect(page.getByRole('button', { name: 'Publish timetable' })).toHaveCount(0)
  await page.getByRole('link', { name: 'Back' }).click()
  await expect(page.getByRole('listitem').filter({ hasText: name }).first()).toContainText('Published')
})

test('deleting an exam asks first if it has marks sheets', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/exams')
  const { get, instituteId } = await serviceOf(page)
  const exams: { id: string; name: string }[] = await get(`/exams?institute_id=${instituteId}`)
  const { id } = exams.find(({ name }) => name === 'Unit Test 1')!
  // The number in the question is compared with what the service holds.
  const sheets = await get(`/marks/entries?institute_id=${instituteId}&exam_id=${id}&limit=100`)

  const remove = page.getByRole('button', { name: 'Delete Unit Test 1' })
  await remove.click()
  await expect(page.getByRole('dialog')).toContainText(`It has ${sheets.length} marks sheets`)
  await press(page, 'Cancel')
  // From here on the page is told that there are no sheets, and has_more says that the list is
  // complete. The second press must ask again and then delete without a question.
  await page.route('**/api/v1/marks/entries?*', (route) => route.fulfill({ json: { data: [], has_more: false } }))
  await remove.click()
  await expect(page.getByText('Exam deleted')).toBeVisible()
  await expect(remove).toHaveCount(0)
})
