import { beforeEach, expect, test } from 'vitest'
import { NEEMGROVE, PEEPAL_BANK } from './firstData/place.ts'
import { startStandin, type TestClient } from './testing.ts'

interface Named {
  id: string
  code: string
  status: string
}

const { as, dev } = startStandin()
const { instituteId } = NEEMGROVE
let vidya: TestClient
let years: Named[]

/** The section "10-A" of a year, and its class. */
async function sectionOf(year: Named, classCode: string, code: string) {
  const query = `?institute_id=${instituteId}&academic_year_id=${year.id}`
  const schoolClass = (await vidya.get(`/classes${query}`)).data.find((entry: Named) => entry.code === classCode)
  const sections = (await vidya.get(`/sections${query}&class_id=${schoolClass.id}`)).data
  const section = sections.find((entry: Named) => entry.code === code)
  return { academic_year_id: year.id, class_id: schoolClass.id as string, section_id: section.id as string }
}

const seatsOf = async (sectionId: string, filter = '&status=active') =>
  (await vidya.get(`/enrollments?institute_id=${instituteId}&section_id=${sectionId}${filter}`)).data

beforeEach(async () => {
  await dev('POST', '/reset')
  vidya = await as('vidya.hegde')
  years = (await vidya.get(`/academic-years?institute_id=${instituteId}`)).data
})

test('one academic year is active, and students have the class of their enrollment in it', async () => {
  expect(years.map(({ status }) => status)).toEqual(['active', 'upcoming', 'completed', 'archived'])
  const [now, next, , archived] = years
  const [{ studentId }] = await seatsOf((await sectionOf(now!, 'CLASS-9', 'A')).section_id)
  const target = await sectionOf(next!, 'CLASS-10', 'B')
  const seat = {
    institute_id: instituteId,
    student_id: studentId,
    roll_no: '7',
    enrolled_on: '2026-06-01',
    status: 'active',
  }
  expect(await vidya.post('/enrollments', { ...seat, ...target })).toMatchObject({ status: 200 })
  expect(await vidya.post('/enrollments', { ...seat, ...target })).toMatchObject({
    status: 409,
    error: { message: 'Student is already enrolled in this academic year' },
  })
  expect((await vidya.get(`/students/${studentId}`)).data).toMatchObject({ classLabel: 'Class 9', sectionLabel: 'A' })

  await vidya.patch(`/academic-years/${next!.id}`, { status: 'active' })
  const { data: after } = await vidya.get(`/academic-years?institute_id=${instituteId}&status=active`)
  expect(after.map(({ id }: Named) => id)).toEqual([next!.id])
  expect((await vidya.get(`/students/${studentId}`)).data).toMatchObject({ classLabel: 'Class 10', rollNo: '7' })
  expect(await vidya.patch(`/academic-years/${archived!.id}`, { status: 'active' })).toMatchObject({ status: 409 })
})

test('a promotion changes all of its students or none, and can be repeated', async () => {
  const [now, next] = years
  const from = await sectionOf(now!, 'CLASS-10', 'A')
  const to = await sectionOf(next!, 'CLASS-11', 'A')
  const [first, second, third] = await seatsOf(from.section_id)
  const target = { target_class_id: to.class_id, target_section_id: to.section_id }
  const items = [
    { enrollment_id: first.id, action: 'promote', ...target },
    { enrollment_id: second.id, action: 'promote', target_class_id: from.class_id, target_section_id: from.section_id },
    { enrollment_id: third.id, action: 'graduate' },
  ]
  const body = { institute_id: instituteId, source_academic_year_id: now!.id, target_academic_year_id: next!.id, items }
  expect(await vidya.post('/enrollments/promote', body)).toMatchObject({ status: 400 })
  expect(await seatsOf(from.section_id)).toHaveLength(45)
  expect(await seatsOf(to.section_id)).toHaveLength(0)

  items[1] = { enrollment_id: second.id, action: 'dropout' }
  for (const _ of [1, 2])
    expect((await vidya.post('/enrollments/promote', body)).data.items.map(({ status }: Named) => status)).toEqual([
      'completed',
      'dropped_out',
      'graduated',
    ])
  expect(await seatsOf(to.section_id)).toMatchObject([{ studentId: first.studentId, rollNo: first.rollNo }])
  const { data: reviews } = await vidya.get(`/retention/reviews?institute_id=${instituteId}`)
  const ofThird = reviews.filter((review: { studentId: string }) => review.studentId === third.studentId)
  expect(ofThird).toMatchObject([{ status: 'active_retention' }])
})

test('graduates and students who dropped out have no class and no longer count', async () => {
  const { section_id } = await sectionOf(years[0]!, 'CLASS-12', 'A')
  const [graduate, dropout] = await seatsOf(section_id)
  const count = async () => (await vidya.get(`/analytics?institute_id=${instituteId}`)).data.students
  const before = await count()
  await vidya.post('/enrollments/graduate', {
    institute_id: instituteId,
    academic_year_id: years[0]!.id,
    enrollment_ids: [graduate.id],
  })
  await vidya.patch(`/enrollments/${dropout.id}`, { status: 'dropped_out' })
  for (const { studentId } of [graduate, dropout])
    expect((await vidya.get(`/students/${studentId}`)).data).toMatchObject({ classLabel: null, rollNo: null })
  expect(await count()).toBe(before - 2)
})

test('every state of a retention review occurs', async () => {
  const { data } = await vidya.get(`/retention/reviews?institute_id=${instituteId}`)
  expect(new Set(data.map(({ status }: Named) => status)).size).toBe(6)
})

test('the timetable takes one lesson for each period and keeps past years closed', async () => {
  const place = await sectionOf(years[0]!, 'CLASS-9', 'A')
  const query = `?institute_id=${instituteId}&section_id=${place.section_id}`
  const { data: slots } = await vidya.get(`/timetable${query}`)
  const drafts = slots.filter(({ status }: Named) => status === 'inactive').length
  const body = { institute_id: instituteId, section_id: place.section_id }
  expect(drafts).toBeGreaterThan(0)
  expect((await vidya.post('/timetable/publish-section', body)).data).toEqual({ activatedCount: drafts })
  expect((await vidya.post('/timetable/publish-section', body)).data).toEqual({ activatedCount: 0 })

  const [slot] = slots
  const lesson = {
    ...place,
    institute_id: instituteId,
    teacher_assignment_id: slot.teacherAssignmentId,
    day_of_week: 1,
    period_index: 1,
    starts_at: '08:30:00',
    ends_at: '09:15',
    status: 'active',
  }
  expect(await vidya.post('/timetable', lesson)).toMatchObject({
    status: 409,
    error: { message: 'Monday, period 1 is taken in this section' },
  })
  await vidya.delete(`/timetable/${slot.id}`)
  expect((await vidya.post('/timetable', lesson)).data).toMatchObject({ startsAt: '08:30', room: null })
  expect(await vidya.post('/timetable', { ...lesson, period_index: 9, ends_at: '08:00' })).toMatchObject({
    status: 400,
  })

  await vidya.patch(`/academic-years/${years[0]!.id}`, { status: 'completed' })
  expect(await vidya.post('/timetable', { ...lesson, period_index: 9 })).toMatchObject({ status: 403 })
})

test('a transfer is accepted by the other institute and seats the student there', async () => {
  const arjun = await as('arjun.menon')
  const { instituteId: other, id } = PEEPAL_BANK
  const { data: transfers } = await arjun.get(`/transfers?institute_id=${other}`)
  const arriving = transfers.find(
    (transfer: { destinationInstituteId: string; status: string }) =>
      transfer.destinationInstituteId === other && transfer.status === 'pending',
  )
  const { data: section } = await arjun.get(`/sections/${id('section/active/MPC-FY-A')}`)
  const body = {
    destination_academic_year_id: section.academicYearId,
    destination_class_id: section.classId,
    destination_section_id: section.id,
    destination_student_id: null,
    reason: null,
  }
  expect(await vidya.post(`/transfers/${arriving.id}/accept`, body)).toMatchObject({ status: 403 })
  const [seated] = (await arjun.get(`/enrollments?institute_id=${other}&section_id=${section.id}&status=active`)).data
  const taken = { ...body, destination_student_id: seated.studentId }
  expect(await arjun.post(`/transfers/${arriving.id}/accept`, taken)).toMatchObject({ status: 409 })
  for (const _ of [1, 2])
    expect(await arjun.post(`/transfers/${arriving.id}/accept`, body)).toMatchObject({ data: { status: 'completed' } })
  const { data: seats } = await arjun.get(`/enrollments?institute_id=${other}&section_id=${section.id}`)
  const { displayName } = arriving.sourceStudentPreview
  expect((await arjun.get(`/students/${arriving.sourceStudentId}`)).data).toMatchObject({
    displayName,
    classLabel: null,
  })
  expect(seats.filter(({ studentName }: { studentName: string }) => studentName === displayName)).toHaveLength(1)
  expect(await vidya.post(`/transfers/${arriving.id}/cancel`, { reason: 'x' })).toMatchObject({ status: 409 })
})

test('a user with read access cannot change anything', async () => {
  const sunil = await as('sunil.pillai')
  expect(await sunil.get(`/subjects?institute_id=${instituteId}`)).toMatchObject({ status: 200 })
  const { data: subjects } = await vidya.get(`/subjects?institute_id=${instituteId}`)
  expect(await sunil.patch(`/subjects/${subjects[0].id}`, { name: 'X' })).toMatchObject({ status: 403 })
  expect(await sunil.delete(`/subjects/${subjects[0].id}`)).toMatchObject({ status: 403 })
})

test('renaming a subject updates its teachers', async () => {
  const query = `?institute_id=${instituteId}`
  const { data: subjects } = await vidya.get(`/subjects${query}`)
  const physics = subjects.find(({ code }: Named) => code === 'PHY 201')
  await vidya.patch(`/subjects/${physics.id}`, { name: 'Advanced Physics' })
  expect((await vidya.get(`/teachers${query}&limit=10&q=advanced physics`)).data).toHaveLength(1)
  const copy = {
    name: 'Optics',
    category: 'Sciences',
    periods_per_week: 2,
    applicable_class_codes: [],
    status: 'draft',
  }
  const answer = await vidya.post('/subjects', { institute_id: instituteId, code: 'phy 201', ...copy })
  expect(answer).toMatchObject({ status: 409, error: { message: expect.stringContaining('already exists') } })
})
