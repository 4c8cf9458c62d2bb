import { afterEach, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest'
import { NOTHING_KNOWN, setApiAccessState } from '../../../core/access/permissions.ts'
import type { CreateMemory } from '../../../core/api/create.ts'
import { readQueue } from '../../../core/offline/storedQueue.ts'
import { MINUTE_MS } from '../../../core/timing/durations.ts'
import { formMemory, loseConnectionAfterPost, openSchool, type School } from '../../../data/testing.ts'
import { createAndEnrollStudent } from './addStudent.ts'
import { type AddStudentForm, BLANK_STUDENT_FORM } from './addStudentForm.ts'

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

function addOttilie(changes: Partial<AddStudentForm> = {}, memory?: CreateMemory, sectionLabel = 'A') {
  const { world, instituteId } = school
  const [year] = world.academicYears.where({ instituteId, status: 'active' })
  const section = world.sections.where({ academicYearId: year!.id }).find(({ name }) => name === sectionLabel)
  const place = {
    academicYearId: year!.id,
    classId: section!.classId,
    sectionId: section!.id,
    classLabel: 'Class 1',
    sectionLabel,
  }
  return createAndEnrollStudent(instituteId, { form: { ...form, ...changes }, place, memory })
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

describe('after an outage that began while the student was added', () => {
  let memory: CreateMemory

  async function loseAnswer(changes: Partial<AddStudentForm> = {}, path = '/students') {
    memory = formMemory()
    expect(await loseConnectionAfterPost(path, () => addOttilie(changes, memory))).toMatch(
      'nothing will be saved twice',
    )
    vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 10 * MINUTE_MS })
  }
  afterEach(() => void vi.useRealTimers())

  test('the student is found ten minutes later, gets the corrections, and is enrolled', async () => {
    await loseAnswer()
    const { student } = await addOttilie({ parentPhone: '9845012399', address: '5 Temple Road' }, memory)
    expect(found()).toMatchObject([{ id: student.id, address: '5 Temple Road', emergencyContact: '9845012399' }])
    expect(school.world.enrollments.where({ studentId: student.id })).toHaveLength(1)
    const [link, ...others] = school.world.parentLinks.where({ studentId: student.id })
    expect(others).toEqual([])
    expect(school.world.parents.get(link!.parentId)).toMatchObject({ name: 'Mira Sen', phone: '9845012399' })
    expect(school.world.parents.where({ phone: form.parentPhone })).toEqual([])
  })

  test('a corrected date of birth makes no second student when that answer is lost too', async () => {
    await loseAnswer({ dateOfBirth: '2014-01-02' })
    const fault = { method: 'PATCH', path: '/api/v1/students', status: 504, done: true, times: 2 }
    await school.dev('POST', '/faults', fault)
    await expect(addOttilie({ dateOfBirth: '2014-02-01' }, memory)).rejects.toThrow('without your later changes')
    const { student } = await addOttilie({ dateOfBirth: '2014-01-02' }, memory)
    expect(found()).toMatchObject([{ id: student.id, dateOfBirth: '2014-01-02' }])
  })

  test('a student whose enrollment got no answer is neither deleted nor created again', async () => {
    await loseAnswer({}, '/enrollments')
    const { student, isPlaced } = await addOttilie({}, memory)
    expect(isPlaced).toBe(true)
    expect(found()).toMatchObject([{ id: student.id }])
    expect(school.world.enrollments.where({ studentId: student.id })).toHaveLength(1)
  })

  test.each([
    ['roll number', '42', 'A'],
    ['section', '41', 'B'],
  ])('a corrected %s reaches the enrollment that got no answer', async (_, rollNo, sectionLabel) => {
    await loseAnswer({}, '/enrollments')
    const { student, isPlaced } = await addOttilie({ rollNo }, memory, sectionLabel)
    expect(isPlaced).toBe(true)
    const { enrollments, sections } = school.world
    const seats = enrollments.where({ studentId: student.id })
    expect(seats.map((seat) => [seat.rollNo, sections.get(seat.sectionId)?.name])).toEqual([[rollNo, sectionLabel]])
  })

  test('a wrong phone number of another family is taken back, and their record stays as it was', async () => {
    const { world, instituteId } = school
    const [other, right] = world.parents
      .where({ instituteId })
      .filter(({ id }) => world.parentLinks.where({ parentId: id }).length > 0)
    await loseAnswer({ parentPhone: other!.phone })
    const { student } = await addOttilie({ parentPhone: right!.phone }, memory)
    expect(world.parentLinks.where({ studentId: student.id })).toMatchObject([{ parentId: right!.id }])
    expect(world.parents.get(other!.id)).toMatchObject({ name: other!.name, phone: other!.phone })
  })

  test('a role that may not correct the parent is told how to continue, and can then enroll the student', async () => {
    await loseAnswer()
    const permissions = { '/students': 'full' } as const
    setApiAccessState({ ...NOTHING_KNOWN, instituteId: school.instituteId, permissions })
    onTestFinished(() => setApiAccessState(NOTHING_KNOWN))
    await expect(addOttilie({ parentPhone: '9845012399' }, memory)).rejects.toThrow(
      'with Mira Sen, 9845012345 as parent',
    )
    const { student } = await addOttilie({}, memory)
    expect(found()).toMatchObject([{ id: student.id, emergencyContact: form.parentPhone }])
    expect(school.world.enrollments.where({ studentId: student.id })).toHaveLength(1)
  })

  test('another name may mean another child: the first one stays, and the user decides', async () => {
    await loseAnswer()
    await expect(addOttilie({ firstName: 'Uma' }, memory)).rejects.toThrow(
      'Ottilie Sen was already saved, and must still be enrolled.',
    )
    expect((await addOttilie({ firstName: 'Uma' }, memory)).student.displayName).toBe('Uma Sen')
    expect(found()).toHaveLength(1)
  })

  test('a student whom a colleague has enrolled meanwhile is not deleted', async () => {
    await loseAnswer()
    const studentId = found()[0]!.id
    const { world, instituteId, principal } = school
    const [year] = world.academicYears.where({ instituteId, status: 'active' })
    const { id: sectionId, classId } = world.sections.where({ academicYearId: year!.id }).at(-1)!
    await principal.post('/enrollments', {
      institute_id: instituteId,
      academic_year_id: year!.id,
      class_id: classId,
      section_id: sectionId,
      student_id: studentId,
      roll_no: '77',
      enrolled_on: '2026-06-05',
      status: 'active',
    })
    expect((await addOttilie({}, memory)).text).toMatch('already in another class')
    expect(found()).toHaveLength(1)
  })
})

test('nothing is sent while the service cannot say who is there already', async () => {
  await school.dev('POST', '/faults', {
    method: 'GET',
    path: '/api/v1/students',
    status: 500,
    message: 'Database down',
  })
  await school.dev('POST', '/faults', { method: 'POST', path: '/api/v1/students', status: 502, done: true })
  await expect(addOttilie()).rejects.toThrow('Not saved: Database down')
  expect(found()).toEqual([])
})

test('nothing is queued offline, because a queued student would have no class', async () => {
  vi.stubGlobal('navigator', { onLine: false })
  await school.dev('POST', '/faults', { path: '/api/v1/students', drop: true })
  await expect(addOttilie()).rejects.toThrow('Network request failed')
  expect(readQueue()).toEqual([])
})
