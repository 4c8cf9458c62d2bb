import { expect, type Page } from '@playwright/test'
import { choose, expectAccessible, serviceOf, test } from './support.ts'

/** Whole classes leave their year here, so this school belongs to the journey alone. */
const SCHOOL = { code: 'CEDARBANK', name: 'Cedar Bank School', kind: 'school', status: 'active' }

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

async function openSchool(page: Page) {
  const { create, get } = await serviceOf(page)
  const institute_id = await create('/institutes', SCHOOL)

  async function addYear(start: number, classes: Record<string, Record<string, string[]>>) {
    const name = `${start}-${start + 1}`
    const dates = { starts_on: `${start}-06-01`, ends_on: `${start + 1}-04-30` }
    const academic_year_id = await create('/academic-years', {
      institute_id,
      name,
      code: name,
      ...dates,
      status: 'upcoming',
    })
    for (const [className, sections] of Object.entries(classes)) {
      const sort_order = Number(className.match(/\d+/)?.[0] ?? 1000)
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
    return academic_year_id
  }
  await addYear(2026, {
    'Class 11': { A: ['Asha', 'Bina', 'Chitra'] },
    'Class 12': { A: ['Dev', 'Esha'] },
    Nursery: { A: ['Farah'] },
  })
  await addYear(2027, { 'Class 11': { A: [] }, 'Class 12': { A: [], B: [] } })

  return async (status: string): Promise<string[]> => {
    const enrollments: { studentName: string }[] = await get(
      `/enrollments?institute_id=${institute_id}&status=${status}`,
    )
    return enrollments.map(({ studentName }) => studentName)
  }
}

test('a class moves up, the last one graduates, and a single student is corrected afterwards', async ({ openAs }) => {
  const page = await openAs('anita.sen@platform.example', '/logo.svg')
  const studentsWhoAre = await openSchool(page)
  await page.goto('/academic-management?view=promotion')
  await page.getByRole('main').getByRole('button', { name: SCHOOL.name }).first().click()

  await choose(page, 'Class filter', 'Class 11')
  await choose(page, 'Default target class', 'Class 12')
  await choose(page, 'Default target section', 'B')
  await expect(page.getByText('3 students')).toBeVisible()
  await expectAccessible(page)
  await page.getByRole('button', { name: 'Select all' }).click()
  await choose(page, 'Action for Bina', 'Hold')
  await expect(page.getByText('Promote 2 to Class 12 · Sec B, Hold 1')).toBeVisible()

  await page.getByRole('button', { name: 'Apply (3)' }).click()
  await expect(page.getByText('Processed 3 enrollments')).toBeVisible()
  await expect(page.getByText('1 student', { exact: true })).toBeVisible()
  await expect(page.getByRole('button', { name: 'Apply (0)' })).toBeDisabled()
  expect(await studentsWhoAre('completed')).toEqual(['Asha', 'Chitra'])

  await page.getByRole('link', { name: 'Graduation' }).click()
  await expect(page.getByText('2 candidates')).toBeVisible()
  await page.getByRole('button', { name: 'Select all' }).click()
  await page.getByRole('button', { name: 'Graduate (2)' }).click()
  await expect(page.getByText('Graduated 2 students')).toBeVisible()
  await expect(page.getByText('No final-class active enrollments for this year.')).toBeVisible()
  expect(await studentsWhoAre('graduated')).toEqual(['Dev', 'Esha'])

  await page.getByRole('link', { name: 'Student Status' }).click()
  await choose(page, /^Status$/, 'Graduated')
  await choose(page, /^Status of Esha/, 'Dropped out')
  await expect(page.getByText('Status updated · Dropped out')).toBeVisible()
  await expect(page.getByText('1 shown')).toBeVisible()
  expect(await studentsWhoAre('dropped_out')).toEqual(['Esha'])
  await choose(page, /^Status of Dev/, 'Active')
  await expect(page.getByText('Status updated · Active')).toBeVisible()
  await page.goto('/students?q=Dev')
  await expect(page.getByRole('row', { name: /Dev/ })).toContainText('Active')
})
