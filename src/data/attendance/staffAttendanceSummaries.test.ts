import { expect, test } from 'vitest'
import { byId } from '../byId.ts'
import type { TeacherListItem } from '../people/teachers.ts'
import type { StaffAttendanceMarkDto } from './staffAttendance.ts'
import {
  mergeStaffAttendanceRoster,
  staffAttendanceHistory,
  staffAttendanceOverview,
  summarizeStaffAttendanceDay,
} from './staffAttendanceSummaries.ts'

const teacher = (id: string, name: string, subjects: string[], dept = '—') =>
  ({ id, name, subjects, dept }) as TeacherListItem
const asha = teacher('asha', 'Asha Rao', [' ', 'Maths', 'Physics '])
const vijay = teacher('vijay', 'Vijay Sen', [], 'Arts')
const staff = byId([asha, vijay])

const mark = (teacherId: string, fields: Partial<StaffAttendanceMarkDto>): StaffAttendanceMarkDto => ({
  id: `${teacherId}-mark`,
  teacherId,
  attendanceDate: '2026-06-05',
  status: 'present',
  checkIn: null,
  checkOut: null,
  note: null,
  dayStatus: 'submitted',
  submittedAt: '2026-06-05T10:00:00.000Z',
  ...fields,
})

test('a day shows the whole staff, marked or not, and then those who have left', () => {
  const left = 'ba5e5b2c-0000-4000-8000-000000000000'
  const marks = [mark(left, { status: 'half-day' }), mark('vijay', { checkIn: '09:05:00', checkOut: '' })]
  const day = summarizeStaffAttendanceDay(marks, staff, '2026-06-05')
  expect(day).toMatchObject({ dayStatus: 'submitted', total: 2, present: 1, halfDay: 1, unmarked: 0 })

  const merged = mergeStaffAttendanceRoster(day, [asha, vijay])
  expect(merged).toMatchObject({ total: 3, present: 1, halfDay: 1, unmarked: 1, submittedAt: day.submittedAt })
  expect(merged.marks).toMatchObject([
    { id: 'pending:asha', teacherName: 'Asha Rao', subject: 'Maths, Physics', status: null, dayStatus: 'submitted' },
    { id: 'vijay-mark', teacherName: 'Vijay Sen', subject: 'Arts', checkIn: '09:05', checkOut: null },
    { teacherId: left, teacherName: 'Teacher · ba5e5b2c', subject: '—' },
  ])
})

test('the history only has submitted days, and a missing mark there counts as absent', () => {
  const records = [
    mark('vijay', { attendanceDate: '2026-06-01' }),
    mark('vijay', { attendanceDate: '2026-06-02', status: 'late', note: 'Bus' }),
    mark('vijay', { attendanceDate: '2026-06-03', status: null }),
    mark('vijay', { attendanceDate: '2026-06-04', dayStatus: 'draft', status: 'leave' }),
    mark('asha', { attendanceDate: '2026-06-03' }),
    mark('gone', { attendanceDate: '2026-06-02' }),
  ]
  expect(staffAttendanceOverview(records, staff)).toMatchObject([
    { name: 'Asha Rao', days: 1, attendancePct: 100, exceptions: [] },
    {
      name: 'Vijay Sen',
      dept: 'Arts',
      days: 3,
      present: 1,
      late: 1,
      leave: 0,
      absent: 1,
      attendancePct: 67,
      exceptions: [
        { date: '2026-06-03', status: 'absent', note: null },
        { date: '2026-06-02', status: 'late', note: 'Bus' },
      ],
    },
    { name: 'Former teacher', dept: 'Has left', days: 1 },
  ])
  expect(staffAttendanceHistory(records, staff).map(({ date, total }) => [date, total])).toEqual([
    ['2026-06-03', 2],
    ['2026-06-02', 2],
    ['2026-06-01', 1],
  ])
})
