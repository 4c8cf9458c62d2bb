/*
 * Tests registers of students, the attendance of staff, leave requests and complaints through
 * requests, and checks that the initial data fits together. Most tests follow one record through
 * its states and repeat a step to show that the repetition is either harmless or refused. The data
 * is reset before each test, so the exact numbers expected here depend on the initial data and on
 * today's date.
 */
import { beforeEach, expect, test } from 'vitest'
import type { AttendanceRegisterDto } from '../src/data/attendance/attendance.ts'
import type { StaffAttendanceMarkDto } from '../src/data/attendance/staffAttendance.ts'
import { marksOf, tallyOf } from './dashboards/tally.ts'
import { sectionNamed } from './firstData/academics.ts'
import { NEEMGROVE, PEEPAL_BANK } from './firstData/place.ts'
import { groupedBy } from './kit/lists.ts'
import { addDays, today } from './kit/time.ts'
import { startStandin, type TestClient } from './testing.ts'

const { as, dev, service } = startStandin()
const { instituteId } = NEEMGROVE
let vidya: TestClient

beforeEach(async () => {
  await dev('POST', '/reset')
  vidya = await as('vidya.hegde')
})

/** The body of a register of today, with everybody present, as the attendance page sends it. */
function dailyRegister(label: string) {
  // Read at each call and not once at the top, because a reset puts a new world into `service`.
  const { world } = service
  const { id: section_id, classId: class_id, academicYearId: academic_year_id } = sectionNamed(world, NEEMGROVE, label)
  const { code } = world.classes.get(class_id)!
  // A configuration that takes effect in the future is left out, because the register is for
  // today.
  const configs = world.attendanceConfigs.where({ instituteId }).filter(({ effectiveFrom }) => effectiveFrom <= today())
  // A configuration that names the class goes before the one for the whole institute. One of them
  // must exist, or `config!.id` below throws.
  const config =
    configs.find(({ classCodes }) => classCodes.includes(code)) ?? configs.find(({ scope }) => scope === 'institute')
  const seats = world.enrollments.where({ sectionId: section_id, status: 'active' })
  return {
    institute_id: instituteId,
    academic_year_id,
    class_id,
    section_id,
    config_version_id: config!.id,
    attendance_date: today(),
    slot_kind: 'day',
    slot_code: 'slot:day',
    slot_label: 'Full day',
    period_index: null,
    marks: seats.map(({ id: enrollment_id }) => ({ enrollment_id, status: 'present' })),
  }
}

test('a draft register includes leave and new students, and a submitted one is final', async () => {
  const body = dailyRegister('CLASS-10-A')
  const { data: draft } = await vidya.post('/attendance/registers', body)
  expect(draft).toMatchObject({ status: 'draft', owner: 'attendance_incharge' })
  expect(tallyOf(draft.marks)).toEqual({ present: 44, absent: 0, leave: 1 })
  // The same body again returns the same draft, so a page can repeat the request. With other
  // marks, it is a conflict and does not overwrite the draft.
  expect((await vidya.post('/attendance/registers', body)).data).toEqual(draft)
  const others = body.marks.map((mark) => ({ ...mark, status: 'absent' }))
  expect(await vidya.post('/attendance/registers', { ...body, marks: others })).toMatchObject({ status: 409 })

  // An inactive student has no seat in the section yet, so the enrollment below adds a line that
  // the draft did not have.
  const [newcomer] = service.world.students.where({ instituteId, status: 'inactive' })
  const { academic_year_id, class_id, section_id } = body
  const person = { student_id: newcomer!.id, roll_no: '46', enrolled_on: today(), status: 'active' }
  await vidya.post('/enrollments', { institute_id: instituteId, academic_year_id, class_id, section_id, ...person })
  const path = `/attendance/registers/${draft.id}`
  const { marks } = (await vidya.get(path)).data as AttendanceRegisterDto
  // The new student appears in the existing draft when it is read again, in last place and as
  // present, although no client sent a mark.
  expect(marks.at(-1)).toMatchObject({ studentId: newcomer!.id, status: 'present' })
  // Only 45 marks are sent, but the answer has 46: the line of the new student is kept.
  expect((await vidya.patch(path, { marks: others })).data.marks).toHaveLength(46)

  const { data: submitted } = await vidya.post(`${path}/submit`)
  // Of the 46 lines, the new student stays present and the 44 others become absent. The student on
  // leave stays on leave, although `others` says absent.
  expect(tallyOf(submitted.marks)).toEqual({ present: 1, absent: 44, leave: 1 })
  // Submitting again returns the same register, while any change is refused, even an empty list of
  // marks.
  expect((await vidya.post(`${path}/submit`)).data).toEqual(submitted)
  expect(await vidya.patch(path, { marks: [] })).toMatchObject({ status: 409 })
  expect(await vidya.post('/attendance/registers', dailyRegister('CLASS-12-A'))).toMatchObject({ status: 403 })
})

test('the attendance coordinator takes the registers of the assigned sections only', async () => {
  // Both requests have the same form and differ only in the section, so the 403 comes from the
  // assignment of sections.
  const ravi = await as('ravi.das')
  expect(await ravi.post('/attendance/registers', dailyRegister('CLASS-10-A'))).toMatchObject({ status: 200 })
  expect(await ravi.post('/attendance/registers', dailyRegister('CLASS-8-C'))).toMatchObject({ status: 403 })
})

test('a submitted staff day can be reopened for 20 hours, and keeps the marks of deleted teachers', async () => {
  const readDay = async (date: string): Promise<StaffAttendanceMarkDto[]> =>
    (await vidya.get(`/staff-attendance?institute_id=${instituteId}&date=${date}`)).data
  const dates = new Set(service.world.staffMarks.where({ instituteId }).map(({ attendanceDate }) => attendanceDate))
  // Sorted as text and then reversed, the dates run from the newest to the oldest. The test needs
  // at least two days with marks.
  const [latest, older] = [...dates].sort().reverse()
  const day = { institute_id: instituteId, date: latest! }
  // Turns the marks that were read into the form that is sent. The new note makes it visible later
  // that the save had an effect.
  const marks = (await readDay(latest!)).map((mark) => ({
    teacher_id: mark.teacherId,
    status: mark.status,
    check_in: mark.checkIn,
    check_out: mark.checkOut,
    note: 'Checked',
  }))
  // Sends the same body each time, so only the state of the day decides between 409 and 204.
  const save = () => vidya.send('PUT', '/staff-attendance/day', { ...day, marks })

  expect(await save()).toMatchObject({ status: 409, error: { message: 'This day is submitted. Reopen it first.' } })
  // The older day is past the time limit and stays closed, while the latest day can still be
  // reopened.
  expect(await vidya.post('/staff-attendance/day/reopen', { ...day, date: older })).toMatchObject({
    status: 409,
    error: { message: 'Edit window closed' },
  })
  expect(await vidya.post('/staff-attendance/day/reopen', day)).toMatchObject({ status: 204 })
  expect(await save()).toMatchObject({ status: 204 })
  await vidya.post('/staff-attendance/day/submit', day)
  const submitted = await readDay(latest!)
  // The number of marks must be the same as before. A save that dropped the marks of deleted
  // teachers would make it smaller.
  expect(submitted).toHaveLength(marks.length)
  expect(submitted[0]).toMatchObject({ note: 'Checked', dayStatus: 'submitted' })
  // A second submit must not change anything in the day, so the marks are compared as a whole.
  await vidya.post('/staff-attendance/day/submit', day)
  expect(await readDay(latest!)).toEqual(submitted)
  expect(await vidya.post('/staff-attendance/day/submit', { ...day, date: today() })).toMatchObject({ status: 400 })
})

test('leave requests and complaints never return to an earlier status', async () => {
  const { leaveRequests, complaints } = service.world
  // Looks for a request that is pending at the time of the call. The path is therefore kept in
  // `request` below, because after the decision a new search would find another request.
  const pending = (subjectKind: 'teacher' | 'student') =>
    `/leave/requests/${leaveRequests.where({ instituteId, subjectKind, status: 'pending' })[0]!.id}`
  const request = pending('teacher')
  const approve = { outcome: 'approved', note: 'Accepted.' }
  expect(await vidya.post(`${pending('student')}/decide`, approve)).toMatchObject({ status: 403 })
  expect(await vidya.post(`${request}/decide`, approve)).toMatchObject({ status: 204 })
  // The same decision again is accepted without an error, but a decided request can no longer be
  // cancelled.
  expect(await vidya.post(`${request}/decide`, approve)).toMatchObject({ status: 204 })
  expect(await vidya.post(`${request}/cancel`)).toMatchObject({ status: 409 })

  const [complaint] = complaints.where({ instituteId, status: 'pending' })
  // Sends null as the note unless one is given, as in the steps to `archived`, `closed` and
  // `review`.
  const move = (status: string, response_note: string | null = null) =>
    vidya.post(`/complaints/${complaint!.id}/transition`, { status, response_note })
  // A pending complaint cannot be archived directly, and a closed one cannot return to `review`.
  expect(await move('archived')).toMatchObject({ status: 409 })
  expect(await move('resolved', 'Done')).toMatchObject({ status: 204 })
  expect(await move('closed')).toMatchObject({ status: 204 })
  expect(await move('review')).toMatchObject({ status: 409 })
  // The step to `closed` sent null as its note, and the answer "Done" from the step before must
  // survive that.
  expect(complaints.get(complaint!.id)).toMatchObject({ status: 'closed', responseNote: 'Done' })
})

test('the initial attendance records are consistent', () => {
  const { world } = service
  const registers = world.attendanceRegisters.where({ instituteId, status: 'submitted' })
  // The share of present marks among all marks of a section. Leave counts in the total but not as
  // present: 44 present and 1 on leave give 44 / 45, about 0.98.
  const shares = Array.from(
    groupedBy(registers, ({ sectionId }) => sectionId),
    ([sectionId, found]) => {
      const marks = marksOf(found)
      return { sectionId, share: tallyOf(marks).present / marks.length }
    },
  )
  const below = (limit: number) => shares.filter(({ share }) => share < limit).map(({ sectionId }) => sectionId)
  const [often, sometimes] = ['CLASS-8-B', 'CLASS-7-A'].map((label) => sectionNamed(world, NEEMGROVE, label).id)
  // One section is below 80 percent, and a second one is between 80 and 90. The lower limit also
  // finds the first, so the second check expects both, as sets because their order does not
  // matter.
  expect(below(0.8)).toEqual([often])
  expect(new Set(below(0.9))).toEqual(new Set([often, sometimes]))

  // Counts the teachers of an institute who submitted no diary entry for yesterday. An entry that
  // was written but not submitted does not count.
  const silent = ({ instituteId: here }: { instituteId: string }) => {
    const entries = world.diaryEntries.where({ instituteId: here, diaryDate: addDays(today(), -1) })
    const writers = new Set(entries.filter(({ submittedAt }) => submittedAt).map(({ teacherId }) => teacherId))
    return world.teachers.where({ instituteId: here }).filter(({ id }) => !writers.has(id)).length
  }
  expect([silent(NEEMGROVE), silent(PEEPAL_BANK)]).toEqual([6, 0])

  // Counts the different statuses and not the records, so the two checks below make sure that the
  // initial data has examples of 5 and 8 statuses.
  const count = <T extends { status: string }>(records: T[]) => new Set(records.map(({ status }) => status)).size
  expect(count(world.leaveRequests.where({ instituteId }))).toBe(5)
  expect(count(world.complaints.where({ instituteId }))).toBe(8)
  expect(world.leaveRequests.where({ instituteId })).toHaveLength(30)
})
