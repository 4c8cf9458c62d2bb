import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setDuplicateHandler } from '../../../core/api/admin.ts'
import { loseConnectionAfterPost, openSchool, type School } from '../../../data/testing.ts'
import type { StudentImportRow } from '../../import/studentRows.ts'
import { importStudents, importSummary } from './importStudents.ts'

let school: School

beforeEach(async () => {
  school = await openSchool()
})
afterEach(() => vi.unstubAllGlobals())

const row = (firstName: string, changes: Partial<StudentImportRow> = {}): StudentImportRow => ({
  rowNumber: 0,
  firstName,
  surname: 'Tulpule',
  className: 'class 5',
  parentName: 'Ravi Tulpule',
  address: '4 Temple Road',
  parentPhone: '+91 90000 54321',
  gender: 'Female',
  dateOfBirth: '15/01/2014',
  admissionNumber: '',
  rollNo: '',
  section: 'sec a',
  studentPhone: '',
  studentEmail: '',
  accountPassword: '',
  ...changes,
})

const run = (...rows: StudentImportRow[]) => {
  const numbered = rows.map((given, index) => ({ ...given, rowNumber: index + 2 }))
  return importStudents(numbered, school.instituteId)
}
const imported = () => school.world.students.where({ surname: 'Tulpule' })

test('each student is created with a parent and enrolled in the active year; importing the corrected file adds the rest', async () => {
  const rows = [
    row('Asha', { admissionNumber: 'T-1' }),
    row('Bina', { admissionNumber: 't-1' }),
    row('Chitra', { dateOfBirth: '31/02/2014' }),
    row('Dipa', { className: 'Class 5', section: 'Rose' }),
  ]
  const first = await run(...rows)
  expect(importSummary(first)).toBe(
    '2 created · 2 enrolled · 2 failed. ' +
      'Bina Tulpule: duplicate skipped (row 3) · ' +
      'Chitra Tulpule: date_of_birth must be YYYY-MM-DD (got "31/02/2014") (row 4)',
  )
  const [year] = school.world.academicYears.where({ instituteId: school.instituteId, status: 'active' })
  const places = imported().map(({ id, firstName, classLabel, sectionLabel }) => {
    const [enrollment] = school.world.enrollments.where({ studentId: id, status: 'active' })
    expect(enrollment?.academicYearId).toBe(year!.id)
    return [firstName, classLabel, sectionLabel]
  })
  expect(places).toEqual([
    ['Asha', 'Class 5', 'A'],
    ['Dipa', 'Class 5', 'ROSE'],
  ])
  expect(school.world.parents.where({ phone: '9000054321' })).toHaveLength(1)

  rows[2] = row('Chitra')
  const second = await run(...rows)
  expect(importSummary(second)).toBe(
    '1 created · 1 enrolled · 1 failed · 2 already there. Bina Tulpule: duplicate skipped (row 3)',
  )
  expect(imported()).toHaveLength(3)
})

test('right after the change of year, students come into the new year, whose classes are created as needed', async () => {
  const { world, instituteId, principal } = school
  const [next] = world.academicYears.where({ instituteId, status: 'upcoming' })
  await principal.patch(`/academic-years/${next!.id}`, { status: 'active' })
  await run(row('Asha', { className: 'Class 6' }), row('Bina', { className: 'Class 6' }))
  const seats = imported().map(({ id }) => world.enrollments.where({ studentId: id })[0])
  expect(seats.map((seat) => [seat?.academicYearId, seat?.rollNo])).toEqual([
    [next!.id, '1'],
    [next!.id, '2'],
  ])
  expect(world.classes.where({ academicYearId: next!.id, name: 'Class 6' })).toHaveLength(1)
})

test('no student gets a roll number that is taken or requested by another row', async () => {
  const { world, instituteId } = school
  const [year] = world.academicYears.where({ instituteId, status: 'active' })
  const section = world.sections.where({ academicYearId: year!.id }).find(({ name }) => name === 'ROSE')!
  const highest = Math.max(...world.enrollments.where({ sectionId: section.id }).map(({ rollNo }) => Number(rollNo)))

  const { issues } = await run(
    row('Asha', { section: 'Rose' }),
    row('Bina', { section: 'Rose', rollNo: '1' }),
    row('Chitra', { section: 'Rose', rollNo: String(highest + 1) }),
    row('Dipa', { section: 'Rose' }),
  )
  expect(issues).toEqual([expect.stringMatching(/^Bina Tulpule: Roll number 1 is taken by \w+ \w+\. \(row 3\)$/)])
  expect(imported().map(({ firstName, rollNo }) => [firstName, Number(rollNo) - highest])).toEqual([
    ['Asha', 2],
    ['Chitra', 1],
    ['Dipa', 3],
  ])
})

test('a student left without a class by an earlier import is reported', async () => {
  await run(row('Asha'), row('Bina'))
  const [asha] = imported()
  for (const { id } of school.world.enrollments.where({ studentId: asha!.id })) school.world.enrollments.delete(id)
  expect(await run(row('Asha'), row('Bina'))).toMatchObject({
    created: 0,
    alreadyThere: 1,
    issues: [expect.stringMatching(/^Asha Tulpule: already a student, but not in a class/)],
  })
})

test('an enrollment that got no answer is not called failed, and the next import finds the student', async () => {
  let first = ''
  await loseConnectionAfterPost('/enrollments', async () => {
    first = importSummary(await run(row('Asha')))
  })
  expect(first).toMatch('Asha Tulpule: saved, but perhaps not in the class')
  expect(await run(row('Asha'))).toMatchObject({ created: 0, alreadyThere: 1, issues: [] })
})

test('a student whose answer was lost is not overwritten by the next one of the same name', async () => {
  const unknown = { dateOfBirth: '' }
  await loseConnectionAfterPost('/students', () => run(row('Asha', unknown)))
  const [first] = imported()
  const second = await run(row('Asha', { ...unknown, parentPhone: '9000012345', address: '9 Mill Lane' }))
  expect(second).toMatchObject({ created: 1, issues: [] })
  expect(imported()).toMatchObject([first, { address: '9 Mill Lane', emergencyContact: '9000012345' }])
})

test('one incomplete record does not stop the import', async () => {
  for (const list of ['/students', '/parents', '/classes', '/sections', '/enrollments']) school.gaps.add(list)
  expect(await run(row('Asha'))).toMatchObject({ created: 1, issues: [] })
})

test('rate limiting by the service loses no student', async () => {
  for (const path of ['/api/v1/students', '/api/v1/enrollments']) {
    await school.dev('POST', '/faults', { method: 'POST', path, status: 429 })
  }
  expect(await run(row('Asha'), row('Bina'))).toMatchObject({ created: 2, issues: [] })
  expect(imported()).toHaveLength(2)
})

test('students whose request the browser has repeated are reported', async () => {
  const reach = fetch
  vi.stubGlobal('fetch', async (input: string, init?: RequestInit) => {
    if (init?.method === 'POST' && input.endsWith('/students') && String(init.body).includes('Bina')) {
      await reach(input, init)
    }
    return reach(input, init)
  })
  vi.stubGlobal('requestIdleCallback', (task: () => void) => setTimeout(task))
  const duplicates: unknown[] = []
  setDuplicateHandler(({ body }) => duplicates.push(body))
  expect(await run(row('Asha'), row('Bina'), row('Chitra'))).toMatchObject({ created: 3, issues: [] })
  expect(imported()).toHaveLength(4)
  await expect.poll(() => duplicates).toMatchObject([{ first_name: 'Bina' }])
  setDuplicateHandler(null)
})

test('a student who cannot be enrolled is deleted again', async () => {
  const fault = { path: '/api/v1/enrollments', method: 'POST', status: 500, message: 'Database offline', times: 2 }
  await school.dev('POST', '/faults', fault)
  const outcome = await run(row('Asha'))
  expect(outcome.issues).toEqual(['Asha Tulpule: enrollment failed — student not kept (Database offline) (row 2)'])
  expect(imported()).toEqual([])
})

test('the summary quotes three problems and says that no logins were created', () => {
  const issues = ['a', 'b', 'c', 'd']
  expect(importSummary({ created: 1, alreadyThere: 0, issues, leavesOutLogins: true })).toBe(
    '1 created · 1 enrolled · 4 failed · student logins were not created. a · b · c…',
  )
})
