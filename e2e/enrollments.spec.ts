/*
 * Covers the enrollment list: enrolling a student and moving them to another section, switching
 * institutes, and scrolling by keyboard. The first test carries the suggested roll number from
 * step to step, so its steps depend on their order. The filters that the later checks rely on are
 * kept in the page's address.
 */
import { expect } from '@playwright/test'
import { choose, expectAccessible, holdBack, rowOf, test } from './support.ts'

test('a student is enrolled with the next roll number, moved to another section and found there', async ({
  openAs,
}) => {
  const page = await openAs('vidya.hegde', '/enrollments')
  await expect(page.getByText(/^[\d,]+ enrollments/)).toBeVisible()
  await expectAccessible(page)

  await page.getByRole('button', { name: 'Enroll student' }).click()
  await page.getByRole('button', { name: 'Enroll', exact: true }).click()
  await expect(page.getByText('Choose a student.')).toBeVisible()

  // Students without a class are found by "—": those of last year's final class.
  await page.getByPlaceholder('Search name, class').fill('—')
  const student = 'Abhay Gupta'
  await page.getByRole('option', { name: `${student} · —` }).click()
  await choose(page.getByRole('dialog'), 'Section', 'Class 12 · Sec B')
  const rollNumber = page.getByLabel('Roll number')
  // inputValue reads at once without waiting, so the suggestion must have arrived before the next
  // line.
  await expect(rollNumber).not.toHaveValue('')
  const suggested = await rollNumber.inputValue()
  // Holds back the lists that are loaded again after the enrolling. The enrolling itself has to
  // pass, since its message is expected before answer() is called.
  const answer = await holdBack(page, '**/api/v1/enrollments?*')
  await page.getByRole('button', { name: 'Enroll', exact: true }).click()
  await expect(page.getByText('Student enrolled')).toBeVisible()

  // While the rosters still lack the first student, the next student must not be offered the same roll number.
  await page.getByRole('button', { name: 'Enroll student' }).click()
  await choose(page.getByRole('dialog'), 'Section', 'Class 12 · Sec B')
  // As long as the new rosters are missing, the field stays empty instead of showing an old
  // number. Once they arrive, a first suggestion of 31 must be followed by 32.
  await expect(rollNumber).toHaveValue('')
  answer()
  await expect(rollNumber).toHaveValue(String(Number(suggested) + 1))
  await page.keyboard.press('Escape')

  await page.getByPlaceholder('Search student').fill(student)
  // Name, class and roll number together show that the student was saved with the number that was
  // suggested.
  const enrolled = rowOf(page, student).filter({ hasText: 'Class 12' }).filter({ hasText: suggested })
  await enrolled.getByRole('button', { name: 'Edit' }).click()
  // The student's roll number in the old section may already be taken in the new section.
  await expect(rollNumber).toHaveValue(suggested)
  await choose(page.getByRole('dialog'), 'Section', 'Class 1 · Sec A')
  await expect(rollNumber).not.toHaveValue(suggested)
  // An empty field would already pass the line before, so this one waits for the new section's own
  // number.
  await expect(rollNumber).not.toHaveValue('')
  await page.getByRole('button', { name: 'Save changes' }).click()
  await expect(page.getByText('Enrollment updated')).toBeVisible()

  // The search must be in the address before the reload, or the student would not be found again
  // after it.
  await expect(page).toHaveURL(/\?q=/)
  await page.reload()
  const moved = rowOf(page, student).filter({ hasText: 'Class 1' })
  // "Class 1" also matches "Class 12", so the section decides: the fourth cell reads A after the
  // move and read B before.
  await expect(moved.getByRole('cell').nth(3)).toHaveText('A')
  // A student's profile and enrollment have independent statuses, so each page also shows the other status.
  await expect(moved).toContainText('Inactive in profile')
  await page.goto(`/students?q=${student}`)
  await expect(rowOf(page, student).filter({ hasText: 'still enrolled' })).toContainText('Inactive')
})

test('another institute shows its own active year, whatever was chosen before', async ({ openAs }) => {
  const page = await openAs('arjun.menon', '/enrollments')
  await choose(page, 'Select institute…', /Neemgrove/)
  await expect(page.getByText(/^[\d,]+ enrollments · /)).toBeVisible()
  await page.getByRole('button', { name: 'Filters' }).click()
  await page.getByRole('menuitem', { name: 'Academic year' }).click()
  await page.getByRole('menuitemradio', { name: /^\d/ }).last().click()
  // The chosen year is now part of the address. After the switch to the other institute the
  // address must have no query left, because a year belongs to one institute.
  await expect(page).toHaveURL(/academicYearId=/)
  await page.keyboard.press('Escape')

  await choose(page, 'NEEMGROVE', /Peepal Bank/)
  // Row 0 is the header, so this reads the first enrollment.
  await expect(page.getByRole('region', { name: 'Enrollments' }).getByRole('row').nth(1)).toContainText(/Year.*Active/)
  await expect(page).toHaveURL('/enrollments')
})

test('the Page Down key goes on scrolling a long list when the focused row is out of view', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/enrollments')
  const list = page.getByRole('region', { name: 'enrollments' })
  await list.getByRole('button', { name: /^Edit/ }).first().focus()
  // The next press comes once the scrolling has ended.
  await list.evaluate((area) => {
    area.onscrollend = () => area.setAttribute('data-end', String(area.scrollTop))
  })
  // Before the first scroll the attribute is missing, and Number(null) gives 0.
  const end = async () => Number(await list.getAttribute('data-end'))
  for (let press = 0; press < 4; press++) {
    const before = await end()
    await page.keyboard.press('PageDown')
    // Each press has to move the list by more than 200 pixels: from 0 to above 200, from 600 to
    // above 800. The value changes when a scroll ends, so the poll also keeps two presses apart.
    await expect.poll(end).toBeGreaterThan(before + 200)
  }
})
