import { expect, type Page } from '@playwright/test'
import { choose, expectAccessible, test, untilQuiet } from './support.ts'

async function chooseSheet(page: Page, exam: string, section: string, subject: string, teacher: string) {
  const dialog = page.getByRole('dialog')
  await choose(dialog, 'Exam', exam)
  await choose(dialog, 'Section', section)
  await choose(dialog, 'Subject', subject)
  await choose(dialog, 'Teacher', teacher)
}

const hindiSheet = (page: Page) => page.getByRole('row', { name: 'Akash Mishra Hindi Class 6 · Sec A' })

test('the office enters a sheet by keyboard, corrects it, and approves it', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/marks')
  await page.getByRole('button', { name: 'New mark entry' }).click()
  // An existing sheet is reported before any marks are entered, even if it is an old one.
  await chooseSheet(page, 'Unit Test 1', 'Class 10 · Sec A', 'English', 'Abhay Thomas')
  await expect(page.getByText('This marks sheet already exists.')).toBeVisible()
  await chooseSheet(page, 'Half-yearly', 'Class 6 · Sec A', 'Hindi', 'Akash Mishra')
  const [internal, external] = [page.getByLabel(/^Internal/), page.getByLabel(/^External/)]
  await internal.first().click()
  await page.keyboard.type('18\n5\n')
  await external.first().fill('95')
  await page.getByRole('button', { name: 'Save draft' }).click()
  await expect(page.getByText('Total above 100')).toBeVisible()
  await external.first().selectText()
  await page.keyboard.type('62.5\n10\n')
  await expectAccessible(page)
  await page.getByRole('button', { name: 'Save draft' }).click()
  await expect(page.getByText('Mark entry created')).toBeVisible()

  // The page now lists the sheets that are not submitted yet.
  const sheet = hindiSheet(page)
  await sheet.getByRole('button', { name: 'Details' }).click()
  await expect(page.getByRole('row', { name: '18 62.5 80.5 81%' })).toBeVisible()
  await page.getByRole('button', { name: 'Edit scores' }).click()
  // The focus is on the first score and not on the maximum marks, which typing would overwrite.
  await expect(page.getByLabel(/^Internal/).first()).toBeFocused()
  await page.context().setOffline(true)
  await external.first().fill('72')
  await page.getByRole('button', { name: 'Save draft' }).click()
  // Scores that are not sent yet are shown as entered.
  await sheet.getByRole('button', { name: 'Details' }).click()
  await expect(page.getByRole('row', { name: '18 72 90 90%' })).toBeVisible()
  await page.context().setOffline(false)
  await page.getByRole('button', { name: 'Edit scores' }).click()
  await page.getByRole('button', { name: 'Save & submit' }).click()
  await expect(page.getByText('Marks updated and submitted')).toBeVisible()
  await expect(sheet).toHaveCount(0)

  await page.getByRole('button', { name: /^Ready/ }).click()
  await sheet.getByRole('button', { name: 'Review' }).click()
  await expect(page.getByRole('row', { name: '18 72 90 90%' })).toBeVisible()
  await untilQuiet(page)
  const published = page.waitForRequest(/status=published/)
  await page.getByRole('button', { name: 'Approve', exact: true }).dblclick()
  await expect(page.getByText('Marks approved and published to students & parents')).toBeVisible()
  await expect(sheet).toHaveCount(0)
  // The number of published sheets is read again.
  await published
  // There are more published sheets than fit into one page of the response.
  await page.getByRole('button', { name: /^Published 100\+/ }).click()
  await expect(sheet).toBeVisible()
})

test('two people begin the same sheet, and the scores of both are kept', async ({ openAs }) => {
  const [page, colleague] = [await openAs('kavita.joshi', '/marks'), await openAs('vidya.hegde', '/marks')]
  for (const one of [page, colleague]) {
    await one.getByRole('button', { name: 'New mark entry' }).click()
    // Neither may see the other's sheet before it is saved.
    const sheets = one.waitForResponse(/marks\/entries\?.*section_id=/)
    await chooseSheet(one, 'Half-yearly', 'Class 6 · Sec A', 'Hindi', 'Akash Mishra')
    await sheets
  }
  await page
    .getByLabel(/^Internal/)
    .first()
    .fill('18')
  await colleague
    .getByLabel(/^External/)
    .first()
    .fill('60')
  await colleague.getByRole('button', { name: 'Save draft' }).click()
  await expect(hindiSheet(colleague)).toBeVisible()
  await page.getByRole('button', { name: 'Save draft' }).click()
  await expect(page.getByText('Save draft adds your scores to it.')).toBeVisible()
  await page.getByRole('button', { name: 'Save draft' }).click()
  await hindiSheet(page).getByRole('button', { name: 'Details' }).click()
  await expect(page.getByRole('row', { name: '18 60 78 78%' })).toBeVisible()
})
