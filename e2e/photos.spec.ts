import { expect } from '@playwright/test'
import { choose, chooseSection, expectAccessible, test } from './support.ts'

test('a student gets a photo, which shows at once', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/photos')
  await expect(page.getByRole('button', { name: 'Photo' }).first()).toBeVisible()
  await expectAccessible(page)
  await page.getByRole('tab', { name: 'Student' }).click()
  await expect(page.getByText('Select class and section to load students.')).toBeVisible()
  await chooseSection(page, 'Class 5', 'ROSE')

  const student = page.getByRole('main').getByRole('listitem').filter({ hasText: 'Harini Mishra' })
  await student.getByRole('button').click()
  const picker = page.waitForEvent('filechooser')
  // The second click of a double click must not hit another button.
  await student.getByRole('button', { name: 'Upload photo' }).dblclick()
  await (await picker).setFiles({
    name: 'camera roll.png',
    mimeType: 'image/png',
    buffer: await page.screenshot({ clip: { x: 0, y: 0, width: 600, height: 600 } }),
  })
  await expect(page.getByRole('main').getByText('Photo saved')).toBeVisible()
  await expect(student.getByRole('button', { name: 'View photo' })).toBeVisible()
})

test('a student who has just been enrolled can get a photo', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/photos?people=student')
  const people = page.getByRole('main').getByRole('listitem')
  await chooseSection(page, 'Class 11', 'A')
  await expect(people.first()).toContainText('Class 11 · Sec A')
  const known = await people.count()

  await page.getByRole('button', { name: 'Academics' }).click()
  await page.getByRole('link', { name: 'Enrollments' }).click()
  await page.getByRole('button', { name: 'Enroll student' }).click()
  // Students without a class are found by "—": those of last year's final class.
  await expect(page.getByPlaceholder('Search name, class')).toBeFocused()
  await page.keyboard.type('—')
  await page.getByRole('option', { name: '· —' }).first().click()
  await choose(page.getByRole('dialog'), 'Section', 'Class 11 · Sec A')
  await expect(page.getByLabel('Roll number')).not.toHaveValue('')
  await page.getByRole('button', { name: 'Enroll', exact: true }).click()
  await expect(page.getByText('Student enrolled')).toBeVisible()
  // Wait until the dialog is gone, because going back would only close it.
  await expect(page.getByRole('dialog')).toHaveCount(0)

  await page.goBack()
  await expect(people).toHaveCount(known + 1)
})
