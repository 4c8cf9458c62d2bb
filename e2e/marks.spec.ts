import { expect, type Page } from '@playwright/test'
import { expectAccessible, test } from './support.ts'

async function choose(page: Page, field: string, option: string) {
  await page.getByRole('dialog').getByLabel(field).click()
  await page.getByRole('option', { name: option, exact: true }).click()
}

test('the office enters a sheet by keyboard, corrects it, and approves it for the families', async ({ openAs }, {
  retry,
}) => {
  // There is one sheet of a kind, and a second try finds that of the first.
  const subject = retry ? 'English' : 'Hindi'
  const page = await openAs('vidya.hegde', '/marks')
  await page.getByRole('button', { name: 'New mark entry' }).click()
  await choose(page, 'Exam', 'Quiz Day')
  await choose(page, 'Section', 'Class 6 · Sec A')
  await choose(page, 'Subject', subject)
  await choose(page, 'Teacher', 'Divya Yadav')
  await page
    .getByLabel(/^Internal/)
    .first()
    .click()
  await page.keyboard.type('4\n5\n')
  await page
    .getByLabel(/^External/)
    .first()
    .click()
  await page.keyboard.type('12.5\n10\n')
  await expectAccessible(page)
  await page.getByRole('button', { name: 'Save draft' }).click()
  await expect(page.getByText('Mark entry created')).toBeVisible()

  // The page now lists what waits.
  const sheet = page.getByRole('row', { name: new RegExp(`${subject} .*Quiz Day`) })
  await sheet.getByRole('button', { name: 'Details' }).click()
  await expect(page.getByRole('row', { name: '16.5' })).toContainText('83%')
  await page.getByRole('button', { name: 'Edit scores' }).click()
  await page
    .getByLabel(/^External/)
    .first()
    .fill('13')
  await page.getByRole('button', { name: 'Save & submit' }).click()
  await expect(page.getByText('Marks updated and submitted')).toBeVisible()
  await expect(sheet).toHaveCount(0)

  await page.getByRole('button', { name: /^Ready/ }).click()
  await sheet.getByRole('button', { name: 'Review' }).click()
  await expect(page.getByRole('row', { name: '17' }).first()).toContainText('85%')
  await page.getByRole('button', { name: 'Approve', exact: true }).dblclick()
  await expect(page.getByText('Marks approved and published to students & parents')).toBeVisible()
  await expect(sheet).toHaveCount(0)
  await page.getByRole('button', { name: /^Published/ }).click()
  await expect(sheet).toBeVisible()
})
