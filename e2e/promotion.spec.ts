import { expect, type Page } from '@playwright/test'
import { choose, expectAccessible, serviceOf, test } from './support.ts'

/** New institutes, so that the tests know all students of each class. */
const SCHOOL = { code: 'CEDARBANK', name: 'Cedar Bank School', kind: 'school', status: 'active' }
const COLLEGE = { code: 'ALDERBROOK', name: 'Alder Brook College', kind: 'junior_college', status: 'active' }

/** Whenever the tests run, this year has begun and is not over. */
const THIS_YEAR = new Date().getFullYear()
const yearName = (start: number) => `${start}-${start + 1}`

/** Class → section → first names of the students. */
type Classes = Record<string, Record<string, string[]>>

const STUDENT = {
  surname: '',
  gender: 'female',
  address: '',
  date_of_birth: null,
  class_label: null,
  section_label: null,
  roll_no: null,
  status: 'active',
  access_status: 'active',
  blood_group: null,
  emergency_contact: null,
  house: null,
  admission_number: null,
  legacy_code: null,
}

/**
 * Creates an institute with two years. `studentsWhoAre` lists the students whose enrollment has a given status.
 */
async function openInstitute(page: Page, institute: typeof SCHOOL, thisYear: Classes, nextYear: Classes) {
  const { create, get } = await serviceOf(page)
  const institute_id = await create('/institutes', institute)

  async function addYear(start: number, classes: Classes) {
    const name = yearName(start)
    const dates = { starts_on: `${start}-01-01`, ends_on: `${start + 1}-04-30` }
    const academic_year_id = await create('/academic-years', {
      institute_id,
      name,
      code: name,
      ...dates,
      status: 'upcoming',
    })
    for (const [className, sections] of Object.entries(classes)) {
      const sort_order = Number(/^Class (\d+)/.exec(className)?.[1] ?? 1000)
      const year = { institute_id, academic_year_id }
      const class_id = await create('/classes', { ...year, name: className, code: className, sort_order })
      for (const [code, students] of Object.entries(sections)) {
        const section = { name: code, code, capacity: 50, sort_order: 1, class_teacher_id: null }
        const place = { ...year, class_id, section_id: await create('/sections', { ...year, class_id, ...section }) }
        for (const [index, first_name] of students.entries()) {
          const student_id = await create('/students', { institute_id, ...STUDENT, first_name })
          const seat = { roll_no: String(index + 1), enrolled_on: dates.starts_on, status: 'active' }
          await create('/enrollments', { ...place, student_id, ...seat })
        }
      }
    }
  }
  await addYear(THIS_YEAR, thisYear)
  await addYear(THIS_YEAR + 1, nextYear)

  const enrollmentsWith = (status: string): Promise<{ id: string; academicYearId: string; studentName: string }[]> =>
    get(`/enrollments?institute_id=${institute_id}&status=${status}`)
  return {
    studentsWhoAre: async (status: string) => (await enrollmentsWith(status)).map(({ studentName }) => studentName),
    /** Marks a student as a dropout, as a colleague would do at another computer. */
    dropOut: async (name: string) => {
      const { id, academicYearId } = (await enrollmentsWith('active')).find(({ studentName }) => studentName === name)!
      const years = { source_academic_year_id: academicYearId, target_academic_year_id: academicYearId }
      const items = [{ enrollment_id: id, action: 'dropout' }]
      await create('/enrollments/promote', { institute_id, ...years, items })
    },
  }
}

test('a class moves up, the last one graduates, and a single student is corrected afterwards', async ({ openAs }) => {
  const page = await openAs('anita.sen@platform.example', '/logo.svg')
  const { studentsWhoAre, dropOut } = await openInstitute(
    page,
    SCHOOL,
    {
      'Class 11': { A: ['Asha', 'Bina', 'Chitra'] },
      'Class 12': { A: ['Dev', 'Esha', 'Gita'] },
      Nursery: { A: ['Farah'] },
    },
    { 'Class 11': { A: [] }, 'Class 12': { A: [], B: [] } },
  )
  await page.goto('/academic-management?view=promotion')
  await page.getByRole('main').getByRole('button', { name: SCHOOL.name }).first().click()
  await expect(page.getByText('7 students')).toBeVisible()

  await choose(page, 'Class filter', 'Class 11')
  await choose(page, 'Default target class', 'Class 12')
  await choose(page, 'Default target section', 'B')
  await expect(page.getByText('3 students')).toBeVisible()
  await expectAccessible(page)
  await page.getByRole('button', { name: 'Select all' }).click()
  await choose(page, 'Action for Bina', 'Hold')
  await expect(page.getByText('Promote 2 to Class 12 · Sec B, Hold 1')).toBeVisible()

  await page.getByRole('button', { name: 'Apply (3)' }).click()
  await expect(page.getByRole('dialog')).toContainText('Class 11 · Sec A → Class 12 · Sec B (2)')
  await page.getByRole('button', { name: 'Apply anyway' }).click()
  await expect(page.getByText('Processed 3 enrollments · 1 on hold, still in this list')).toBeVisible()
  await expect(page.getByText('1 student', { exact: true })).toBeVisible()
  await expect(page.getByRole('button', { name: 'Apply (0)' })).toBeDisabled()
  expect(await studentsWhoAre('completed')).toEqual(['Asha', 'Chitra'])

  await page.getByRole('link', { name: 'Graduation' }).click()
  await expect(page.getByText('3 candidates')).toBeVisible()
  await page.getByRole('button', { name: 'Select all' }).click()
  await page.getByRole('button', { name: 'Graduate (3)' }).click()
  await expect(page.getByRole('dialog')).toContainText(
    'These students would leave registers and marks now: Class 12 (3).',
  )
  expect(await studentsWhoAre('graduated')).toEqual([])
  await dropOut('Gita')
  await page.getByRole('dialog').getByRole('button', { name: 'Graduate (3)' }).click()
  await expect(page.getByText('Graduated 2 students · 1 left out')).toBeVisible()
  await expect(page.getByText('No final-class active enrollments for this year.')).toBeVisible()
  expect(await studentsWhoAre('graduated')).toEqual(['Dev', 'Esha'])

  await page.getByRole('link', { name: 'Student Status' }).click()
  await choose(page, /^Status$/, 'Graduated')
  await expect(page.getByText('2 shown')).toBeVisible()
  await choose(page, /^Status of Esha/, 'Dropped out')
  await expect(page.getByText('Status updated · Dropped out')).toBeVisible()
  await expect(page.getByText('1 shown')).toBeVisible()
  expect(await studentsWhoAre('dropped_out')).toEqual(['Esha', 'Gita'])
  await choose(page, /^Status of Dev/, 'Active')
  await expect(page.getByText('Status updated · Active')).toBeVisible()
  await page.goto('/students?q=Dev')
  await expect(page.getByRole('row', { name: /Dev/ })).toContainText('Active')
})

test('a college promotes by stream, asks before a student changes it, and finishes the old year after the next one is active', async ({
  openAs,
}) => {
  const page = await openAs('anita.sen@platform.example', '/logo.svg')
  const { studentsWhoAre } = await openInstitute(
    page,
    COLLEGE,
    {
      'B.Com First Year': { A: ['Asha'] },
      'BiPC · 1st Year': { A: ['Bina'] },
      'MPC 1st Year': { A: ['Chitra'], B: ['Dev', 'Esha'] },
      'MPC 2nd Year': { A: ['Farah'] },
    },
    { 'B.Com Second Year': { A: [] }, 'BiPC 2nd Year': { A: [] }, 'MPC 2nd Year': { A: [], B: [] } },
  )
  await page.goto('/academic-management?view=promotion')
  await page.getByRole('main').getByRole('button', { name: COLLEGE.name }).first().click()
  const question = page.getByRole('dialog')

  await page.getByRole('button', { name: 'Select all' }).click()
  await page.getByRole('button', { name: 'Apply (6)' }).click()
  await expect(question).toContainText('MPC 2nd Year → B.Com Second Year (1)')
  await question.getByRole('button', { name: 'Cancel' }).click()
  expect(await studentsWhoAre('completed')).toEqual([])

  await choose(page, 'Class filter', 'MPC 1st Year')
  await page.getByRole('button', { name: 'Select all' }).click()
  await expect(page.getByText('Promote 1 to MPC 2nd Year · Sec A, Promote 2 to MPC 2nd Year · Sec B')).toBeVisible()
  await choose(page, 'Section filter', 'B')
  await expect(page.getByText('2 students', { exact: true })).toBeVisible()
  await choose(page, 'Target class for Esha', 'BiPC 2nd Year')
  await page.getByRole('button', { name: 'Apply (2)' }).click()
  await expect(question).toContainText(': MPC 1st Year → BiPC 2nd Year (1).')
  await question.getByRole('button', { name: 'Apply anyway' }).click()
  await expect(page.getByText('Processed 2 enrollments')).toBeVisible()

  // For students who stay in their stream, the question is only whether they should move while the year still runs.
  await choose(page, 'Class filter', 'BiPC · 1st Year')
  await expect(page.getByText('1 student', { exact: true })).toBeVisible()
  await page.getByRole('button', { name: 'Select all' }).click()
  await page.getByRole('button', { name: 'Apply (1)' }).click()
  await expect(question.getByRole('paragraph')).toHaveText([
    /would leave registers and marks now: BiPC · 1st Year \(1\)\.$/,
  ])
  expect(await studentsWhoAre('completed')).toEqual(['Dev', 'Esha'])
  await question.getByRole('button', { name: 'Apply anyway' }).click()
  await expect(page.getByText('Processed 1 enrollment', { exact: true })).toBeVisible()
  expect(await studentsWhoAre('completed')).toEqual(['Bina', 'Dev', 'Esha'])

  await page.getByRole('link', { name: 'Academic Years' }).click()
  await page.getByRole('button', { name: `Activate ${yearName(THIS_YEAR + 1)}` }).click()
  await page.getByLabel('Type "confirm"').fill('confirm')
  await page.getByLabel('Type "confirm"').press('Enter')
  await expect(page.getByText(`${yearName(THIS_YEAR + 1)} activated`)).toBeVisible()

  // The last student of the old year graduates without a confirmation. Students of the new year are not listed, because
  // that year has just begun.
  await page.getByRole('link', { name: 'Graduation' }).click()
  await expect(page.getByText(`${yearName(THIS_YEAR)} (completed)`)).toBeVisible()
  await expect(page.getByText('1 candidate', { exact: true })).toBeVisible()
  await page.getByRole('button', { name: 'Select all' }).click()
  await page.getByRole('button', { name: 'Graduate (1)' }).click()
  await expect(page.getByText('Graduated 1 student')).toBeVisible()
  expect(await studentsWhoAre('graduated')).toEqual(['Farah'])
  await choose(page, 'Academic year', `${yearName(THIS_YEAR + 1)} (active)`)
  await expect(page.getByText('3 candidates')).toBeVisible()
  await page.getByRole('button', { name: 'Select all' }).click()
  await page.getByRole('button', { name: 'Graduate (3)' }).click()
  await expect(question).toContainText('BiPC 2nd Year (2), MPC 2nd Year (1)')
  await question.getByRole('button', { name: 'Cancel' }).click()

  // Two first-year students of the old year still wait for their promotion.
  await page.goto('/academic-management?view=promotion')
  await expect(page.getByText('2 students', { exact: true })).toBeVisible()
  await choose(page, 'Source academic year', `${yearName(THIS_YEAR + 1)} (active)`)
  await expect(page.getByRole('row', { name: /Esha.*BiPC 2nd Year/ })).toBeVisible()
})
