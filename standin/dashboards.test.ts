/*
 * Checks the charts, the teacher ratings, the report jobs and the CSV writer. Except for the CSV
 * test, which calls `writeCsv` directly, the tests send requests through the client `vidya` and
 * compare the answers with records that they have put into `service.world`. That world is shared,
 * so it is reset before each test, and a test that needs exact sums first removes the records that
 * would disturb them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { AttendanceStatus } from '../src/data/attendance/attendance.ts'
import { NEEMGROVE } from './firstData/place.ts'
import { writeCsv } from './kit/csv.ts'
import { newId } from './kit/ids.ts'
import { addMonths, today } from './kit/time.ts'
import { startStandin, type TestClient } from './testing.ts'

const { as, dev, fetch, service } = startStandin()
const { instituteId } = NEEMGROVE
const query = `?institute_id=${instituteId}`
let vidya: TestClient

beforeEach(async () => {
  await dev('POST', '/reset')
  vidya = await as('vidya.hegde')
})
// The report test replaces the clock. Restoring it here instead of at the end of that test also
// covers the case where an assertion fails halfway.
afterEach(() => {
  vi.useRealTimers()
})

/** Replaces all attendance registers with new ones, each given by its day, its status and the students' marks. */
function keepRegisters(registers: [string, 'draft' | 'submitted', AttendanceStatus[]][]) {
  const { attendanceRegisters, sections } = service.world
  for (const { id } of attendanceRegisters.all()) attendanceRegisters.delete(id)
  // The section must have a class teacher, because a register counts as the work of its section's
  // class teacher. Without one, the registers would add nothing to any rating.
  const section = sections.where({ instituteId }).find(({ classTeacherId }) => classTeacherId)!
  for (const [attendanceDate, status, marks] of registers)
    attendanceRegisters.add({
      id: newId(),
      instituteId,
      academicYearId: section.academicYearId,
      classId: section.classId,
      sectionId: section.id,
      configVersionId: newId(),
      attendanceDate,
      slotKind: 'day',
      slotCode: 'slot:day',
      slotLabel: 'Day',
      periodIndex: null,
      timetableSlotId: null,
      subjectLabel: null,
      startsAt: null,
      endsAt: null,
      status,
      method: 'daily',
      owner: 'class_teacher',
      marks: marks.map((mark) => ({ id: newId(), studentId: newId(), enrollmentId: newId(), status: mark })),
    })
  // The rating test reads from this section which teacher the registers belong to.
  return section
}

const sumOf = <Name extends string>(entries: Record<Name, number>[], name: Name) =>
  entries.reduce((sum, entry) => sum + entry[name], 0)

test('charts agree with each other and with the lists', async () => {
  // The term range covers this month and the three before it. The register from two months ago
  // therefore lands in the second of four entries with 1 of 2 present (50), today's in the last
  // with 2 of 3 (66.7), and the other two months stay null. The draft and the register from six
  // months ago must not show up.
  keepRegisters([
    [today(), 'submitted', ['present', 'present', 'absent']],
    [today(), 'draft', ['absent']],
    [addMonths(`${today().slice(0, 7)}-01`, -2), 'submitted', ['present', 'leave']],
    [addMonths(`${today().slice(0, 7)}-01`, -6), 'submitted', ['absent']],
  ])
  const { data: term } = await vidya.get(`/analytics/series${query}&range=term`)
  expect(term.attendanceMonthly).toHaveLength(4)
  expect(term.attendanceMonthly.map(({ presentPct }: { presentPct: number }) => presentPct)).toEqual([
    null,
    50,
    null,
    66.7,
  ])
  expect(term.attendanceBreakdown).toContainEqual({ label: 'Present', count: 3 })
  // Three marks from today and two from two months ago make 5, whether they are added up by status
  // or by class.
  expect([sumOf(term.attendanceBreakdown, 'count'), sumOf(term.attendanceByClass, 'markCount')]).toEqual([5, 5])

  const { data: year } = await vidya.get(`/analytics/series${query}&range=year`)
  expect(year.attendanceMonthly).toHaveLength(12)
  // Twelve months also reach the register from six months ago, so its one mark makes 6. The draft
  // is still left out.
  expect(sumOf(year.attendanceMonthly, 'markCount')).toBe(6)
  // This chart counts every student record, including those who have left, so its sum is higher
  // than the 1200 students below.
  expect(sumOf(year.studentStatus, 'count')).toBe(1300)
  expect(year.studentStatus.map(({ label }: { label: string }) => label)).toContain('At risk')
  // The two numbers come from different fields: active status for the classes, and the enrollment
  // and withdrawal days for the months. They have to give the same total.
  expect([sumOf(year.enrollmentByClass, 'count'), year.enrollmentMonthly.at(-1).totalStudents]).toEqual([1200, 1200])
  const { data: summary } = await vidya.get(`/analytics${query}`)
  expect(summary).toMatchObject({ students: 1200, teachers: 58 })
})

test('a teacher’s rating counts only work that was due, and needs two kinds of it', async () => {
  // One of two registers is submitted, which makes this kind of work half done. The empty lists of
  // marks do not matter, because the rating looks only at the status of a register.
  const section = keepRegisters([
    [today(), 'submitted', []],
    [today(), 'draft', []],
  ])
  const { diaryEntries, staffMarks, homework, marksEntries } = service.world
  // Empties the tables behind the other four kinds of work, so that registers are the only kind
  // left.
  for (const table of [diaryEntries, staffMarks, homework, marksEntries])
    for (const { id } of table.all()) table.delete(id)
  const teacherId = section.classTeacherId!
  const ofTeacher = async () => {
    const { data } = await vidya.get(`/teacher-performance${query}`)
    return {
      summary: data.summary,
      row: data.teachers.find((row: { teacherId: string }) => row.teacherId === teacherId),
    }
  }
  expect((await ofTeacher()).row).toMatchObject({ rating: null, rank: null, trend: '+0.00' })

  const mark = { teacherId, instituteId, attendanceDate: today(), checkIn: null, checkOut: null, note: null }
  // Attendance of the teacher is the second kind of work, which is enough for a rating.
  staffMarks.add({ id: newId(), ...mark, status: 'present', dayStatus: 'submitted', submittedAt: null })
  const { row, summary } = await ofTeacher()
  // Always present (5 points), and half of the registers submitted (2.5 points).
  expect(row).toMatchObject({
    rating: 3.75,
    rank: 1,
    metrics: { staffAttendanceRate: 1, submittedAttendanceRegisters: 1 },
  })
  expect(summary).toMatchObject({ instituteAverage: 3.75, ratedCount: 1, facultyCount: 58 })
  expect(summary.monthlyTrend.at(-1).value).toBe(3.75)
})

test('a report is queued, runs and ends, and its file can be fetched again and again', async () => {
  const body = {
    institute_id: instituteId,
    report_id: 'students',
    from_date: null,
    to_date: null,
    academic_year_id: null,
  }
  // Only `Date` is replaced. A job's state depends on the clock alone, while real timers stay
  // available to the code that handles the requests.
  vi.useFakeTimers({ toFake: ['Date'] })
  const { data: job } = await vidya.post('/reports/jobs', body)
  const download = () =>
    fetch(
      new Request(`http://standin/api/v1/reports/jobs/${job.id}/download`, {
        headers: { authorization: `Bearer ${vidya.token}` },
      }),
    )
  const statusNow = async () => (await vidya.get(`/reports/jobs${query}`)).data[0].status
  expect([job.status, (await download()).status]).toEqual(['queued', 409])
  // An age of 2000 ms lies between the end of the queue at 1500 ms and the end of the job at 3000
  // ms. The next step brings the age to 4000 ms.
  vi.advanceTimersByTime(2000)
  expect(await statusNow()).toBe('running')
  vi.advanceTimersByTime(2000)
  expect(await statusNow()).toBe('ready')

  for (const _ of [1, 2]) {
    const file = await download()
    expect(file.headers.get('content-disposition')).toBe(`attachment; filename="students-${today()}.csv"`)
    // One header, 1300 students and the empty piece after the last line break make 1302.
    expect((await file.text()).split('\r\n')).toHaveLength(1302)
  }
  const at = (fields: object) => vidya.post('/reports/jobs', { ...body, ...fields })
  expect(await at({ report_id: 'audit' })).toMatchObject({ status: 400 })
  expect(await at({ from_date: '2026-03-10', to_date: '2026-03-01' })).toMatchObject({ status: 400 })
  // This report takes 0 ms, so the answer to the request that creates it already says that it is
  // ready.
  expect((await at({ report_id: 'academic-year-records' })).data.status).toBe('ready')
})

test('a CSV cell never becomes a formula, and keeps its commas, quotes and line breaks', () => {
  // The apostrophe keeps the first cell from being read as a formula, while the number -5 stays as
  // it is. Quotes inside a cell are doubled, null becomes an empty cell, and only the end of the
  // row gets a carriage return.
  expect(writeCsv([['=1+1', 'a,b', 'say "x"', 'two\nlines', -5, null]])).toBe(
    `'=1+1,"a,b","say ""x""","two\nlines",-5,\r\n`,
  )
})
