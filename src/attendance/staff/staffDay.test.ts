import { expect, test, vi } from 'vitest'
import type { StaffAttendanceMarkRow } from '../../data/attendance/staffAttendanceSummaries.ts'
import { openSchool } from '../../data/testing.ts'
import { refusedMarks, staffDayRows, withStatus } from './dayMarks.ts'
import { editWindowText, formatEditRemaining } from './editWindow.ts'
import { type StaffMark, withWholeDay } from './staffDayWrites.ts'

const HOUR_MS = 3_600_000
test.each([
  ['exactly 20 hours ago', -20 * HOUR_MS, 'edit for 0m'],
  ['a moment longer ago', -20 * HOUR_MS - 1, 'edit closed after 20 hours'],
  ['an hour ago', -HOUR_MS, 'edit for 19h'],
  ['in the future', HOUR_MS, 'edit closed after 20 hours'],
  ['at no known time', NaN, 'edit closed after 20 hours'],
])('a day submitted %s', (_, ago, text) => {
  vi.useFakeTimers({ now: Date.parse('2026-06-05T12:00:00Z') })
  const submittedAt = Number.isNaN(ago) ? null : new Date(Date.now() + ago).toISOString()
  expect(editWindowText(submittedAt)).toBe(text)
  vi.useRealTimers()
})

test('the time left is rounded up to minutes', () => {
  expect([0, 61_000, HOUR_MS, HOUR_MS + 60_000].map(formatEditRemaining)).toEqual(['0m', '2m', '1h', '1h 1m'])
})

const STORED = { subject: '—', dayStatus: 'draft', checkIn: '07:50', checkOut: '15:00', note: 'Came by bus' } as const
const mark = (id: string, status: StaffMark['status']): StaffAttendanceMarkRow => ({
  ...STORED,
  id,
  teacherId: id,
  teacherName: id,
  status,
})

test('changing the status also sets or clears the check-in and check-out times', () => {
  const times = (row: StaffAttendanceMarkRow) => [row.checkIn, row.checkOut, row.note]
  expect(times(withStatus(mark('a', 'late'), 'present'))).toEqual(['07:50', '15:00', 'Came by bus'])
  const absent = withStatus(mark('a', 'present'), 'absent')
  expect(times(absent)).toEqual([null, null, 'Came by bus'])
  expect(times(withStatus(absent, 'half-day'))).toEqual(['08:15', null, 'Came by bus'])
})

test('an unsaved mark overrides a queued one, which overrides the stored one', () => {
  const waiting = [mark('a', 'leave'), mark('b', 'leave')]
  const marks = ['a', 'b', 'c'].map((id) => mark(id, 'present'))
  const rows = staffDayRows({ marks, waiting, typed: { a: { status: 'absent', previous: 'leave' } } })
  expect(rows.map(({ status }) => status)).toEqual(['absent', 'leave', 'present'])

  // Undoing a queued mark must send a new one, because the queued one will still be sent.
  const takenBack = staffDayRows({ marks, waiting, typed: { a: { status: 'present', previous: 'leave' } } })
  expect(takenBack.map(({ isChanged }) => isChanged)).toEqual([true, true, false])
})

test('an unsaved "All present" does not override marks that a colleague has set since', () => {
  const marks = [mark('a', 'absent'), mark('b', 'absent'), mark('c', 'leave')]
  const typed = {
    a: { status: 'present', previous: null },
    b: { status: 'present', previous: 'absent' },
    c: { status: 'absent', previous: null },
  } as const
  const rows = staffDayRows({ marks, waiting: undefined, typed })
  expect(rows.map(({ status }) => status)).toEqual(['absent', 'present', 'absent'])
  // If the colleague has submitted the day, the marks set here are reported as missing.
  expect(refusedMarks(marks, typed)).toEqual({ b: 'present', c: 'absent' })
})

test('a changed mark is sent with the current marks of others, and "All present" overrides none of them', async () => {
  const { world, instituteId } = await openSchool()
  const [own, other, late] = world.staffMarks.where({ instituteId })
  const { attendanceDate: date } = own!
  world.staffMarks.change(other!.id, { status: 'leave' })
  world.staffMarks.change(late!.id, { status: 'absent' })
  const marks = [
    { teacher_id: own!.teacherId, status: 'absent' },
    { teacher_id: other!.teacherId, status: 'present', previous: null },
    // The user changed this mark back to present while the absence was still in the offline queue.
    { teacher_id: late!.teacherId, status: 'present', previous: 'absent' },
  ]
  const whole = await withWholeDay({ path: '', body: { institute_id: instituteId, date, marks } })
  const teachers = world.staffMarks.where({ instituteId, attendanceDate: date }).map(({ teacherId }) => teacherId)
  expect(whole.marks.map(({ teacher_id }) => teacher_id).sort()).toEqual(teachers.sort())
  const statusOf = (id: string) => whole.marks.find(({ teacher_id }) => teacher_id === id)?.status
  expect([own!, other!, late!].map(({ teacherId }) => statusOf(teacherId))).toEqual(['absent', 'leave', 'present'])
})
