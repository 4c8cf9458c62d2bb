import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { readQueue } from '../../../core/offline/storedQueue.ts'
import { openSchool, type School } from '../../../data/testing.ts'
import { createAndEnrollStudent } from './addStudent.ts'
import { BLANK_STUDENT_FORM } from './addStudentForm.ts'

let school: School
beforeEach(async () => {
  school = await openSchool()
})
afterEach(() => vi.unstubAllGlobals())

const form = {
  ...BLANK_STUDENT_FORM,
  firstName: 'Ottilie',
  surname: 'Sen',
  gender: 'female' as const,
  rollNo: ' 41 ',
  parentName: 'Mira Sen',
  parentPhone: '9845012345',
  address: '4 Temple Road',
}

function addOttilie() {
  const { world, instituteId } = school
  const [year] = world.academicYears.where({ instituteId, status: 'active' })
  const [section] = world.sections.where({ academicYearId: year!.id })
  const place = {
    academicYearId: year!.id,
    classId: section!.classId,
    sectionId: section!.id,
    classLabel: 'Class 1',
    sectionLabel: 'A',
  }
  return createAndEnrollStudent(instituteId, { form, place })
}

const found = () => school.world.students.all().filter(({ displayName }) => displayName === 'Ottilie Sen')

test('a new student is enrolled and linked with the parent', async () => {
  const { text, student } = await addOttilie()
  expect(text).toBe('Ottilie Sen created · assigned to Class 1 A · parent linked')
  const [enrollment] = school.world.enrollments.where({ studentId: student.id })
  expect(enrollment).toMatchObject({ rollNo: '41', status: 'active' })
  expect(student.emergencyContact).toBe(form.parentPhone)
})

test('a student who cannot be enrolled is deleted again', async () => {
  await school.failNext('/enrollments', 409, 'The section is full.')
  await expect(addOttilie()).rejects.toThrow(
    'Could not assign class/section: The section is full. Student was not saved.',
  )
  expect(found()).toEqual([])
})

test('if a student cannot be deleted again, the user is asked to do it', async () => {
  await school.failNext('/enrollments', 409, 'The section is full')
  await school.dev('POST', '/faults', { method: 'DELETE', path: '/api/v1/students', status: 500, times: 2 })
  const { text } = await addOttilie()
  expect(text).toMatch(/cleanup failed: The section is full\. Remove the student manually if needed\.$/)
  expect(found()).toHaveLength(1)
})

test('nothing is queued offline, because a queued student would have no class', async () => {
  vi.stubGlobal('navigator', { onLine: false })
  await school.dev('POST', '/faults', { path: '/api/v1/students', drop: true })
  await expect(addOttilie()).rejects.toThrow('Network request failed')
  expect(readQueue()).toEqual([])
})
