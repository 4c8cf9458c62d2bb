import { beforeEach, expect, test, vi } from 'vitest'
import { FakeStorage } from '../../core/testing/fakeStorage.ts'
import type { StudentKey } from '../../data/classes/sectionKeys.ts'
import { type LocalRegister, saveLocalRegisters } from './localRegisters.ts'
import {
  academicYearRange,
  buildMonthlyAttendanceSeries,
  buildSectionAttendanceReport,
  listFrequentAbsentees,
  listLowAttendanceSections,
} from './reportEngine.ts'
import { weekOf } from './reportRows.ts'
import type { AttendanceReportSection } from './reportSections.ts'

beforeEach(() => void vi.stubGlobal('localStorage', new FakeStorage()))

const keyOf = (section: string, roll: number): StudentKey => `stu:10:${section}:0${roll}`

const sectionOf = (section: string, students = 2): AttendanceReportSection => ({
  sectionKey: `10::${section}`,
  classLabel: '10',
  section,
  studentIds: Array.from({ length: students }, (_, index) => keyOf(section, index + 1)),
})

const register = (date: string, changes: Partial<LocalRegister> = {}): LocalRegister => ({
  sectionKey: 'Class 10::a',
  date,
  slotId: 'slot:day',
  method: 'daily',
  status: 'submitted',
  absentIds: [],
  leaveIds: [],
  markedById: 'T-001',
  markedByName: 'Asha',
  submittedAt: `${date}T04:00:00Z`,
  updatedAt: `${date}T04:00:00Z`,
  ...changes,
})

/** Sunday to Sunday. */
const WEEK = { from: '2026-07-05', to: '2026-07-12' }
const first = keyOf('A', 1)

test.each([
  ['no register', [], { expectedSlots: 0, attendancePct: 100 }, 6],
  ['a draft', [register('2026-07-06', { status: 'draft' })], { expectedSlots: 0, attendancePct: 100 }, 6],
  ['a Sunday', [register('2026-07-05')], { expectedSlots: 0 }, 6],
  ['one absent', [register('2026-07-06', { absentIds: [first] })], { presentSlots: 1, attendancePct: 50 }, 5],
  [
    'somebody on both lists',
    [register('2026-07-06', { absentIds: [first], leaveIds: [first] })],
    { absentSlots: 0, leaveSlots: 1, attendancePct: 100 },
    5,
  ],
  [
    'morning and afternoon, the morning twice',
    [
      register('2026-07-06', { slotId: 'slot:morning', absentIds: [first] }),
      register('2026-07-06', { slotId: 'slot:morning' }),
      register('2026-07-06', { slotId: 'slot:afternoon' }),
    ],
    { expectedSlots: 4, absentSlots: 1, attendancePct: 75 },
    5,
  ],
])('a week with %s', (_, registers, counts, incompleteDays) => {
  saveLocalRegisters(registers)
  const report = buildSectionAttendanceReport(sectionOf('A'), WEEK)
  expect(report).toMatchObject({ workingDays: 6, ...counts })
  expect(report.incompleteDays).toHaveLength(incompleteDays)
})

test('days without registers use the configured method, and holidays are no working days', () => {
  const { methodSegments } = buildSectionAttendanceReport(sectionOf('A'), { from: '2026-04-20', to: '2026-06-10' })
  expect(methodSegments).toEqual([
    { from: '2026-04-20', to: '2026-05-30', method: 'daily' },
    { from: '2026-06-01', to: '2026-06-10', method: 'morning_afternoon' },
  ])
  expect(buildSectionAttendanceReport(sectionOf('A'), { ...WEEK, holidayDates: ['2026-07-08'] }).workingDays).toBe(5)
})

test('a month counts the slots of all sections, not the mean of their rates', () => {
  saveLocalRegisters([
    register('2026-07-31', { absentIds: [first] }),
    register('2026-08-03', { sectionKey: '10::B' }),
    register('2026-08-03', { absentIds: [first] }),
  ])
  const months = buildMonthlyAttendanceSeries([sectionOf('A', 1), sectionOf('B', 3)], {
    from: '2026-07-31',
    to: '2026-08-04',
  })
  expect(months).toMatchObject([
    { label: 'Jul 26', attendancePct: 0, workingDays: 1 },
    { label: 'Aug 26', attendancePct: 75, workingDays: 3 },
  ])
  expect(buildMonthlyAttendanceSeries([], WEEK)).toMatchObject([{ attendancePct: 100, workingDays: 0 }])
})

test('lists sections below the threshold, and students with the most absences', () => {
  const absent = (section: string, count: number) =>
    register('2026-07-06', {
      sectionKey: `10::${section}`,
      absentIds: Array.from({ length: count }, (_, index) => keyOf(section, index + 1)),
    })
  saveLocalRegisters([absent('A', 1), absent('B', 2), absent('C', 3), register('2026-07-07', { absentIds: [first] })])
  const sections = ['A', 'B', 'C', 'D'].map((section) => sectionOf(section, 10))
  const low = listLowAttendanceSections(
    sections,
    { from: '2026-07-06', to: '2026-07-06' },
    { thresholdPct: 90, criticalPct: 80 },
  )
  expect(low.map(({ label, status }) => [label, status])).toEqual([
    ['Grade 10-C', 'critical'],
    ['Grade 10-B', 'watch'],
  ])
  const absentees = listFrequentAbsentees(sections, WEEK, { minAbsentSlots: 1, limit: 2 })
  expect(absentees.map(({ studentId, absentSlots }) => [studentId, absentSlots])).toEqual([
    [first, 2],
    [keyOf('B', 1), 1],
  ])
})

test.each([
  ['2027-02-15', '2026-04-01', '2027-02-01'],
  ['2027-04-01', '2027-04-01', '2027-04-01'],
])('the school year on %s begins on %s', (today, from, monthStart) => {
  expect(academicYearRange(new Date(`${today}T12:00`))).toEqual({ from, to: today, monthStart })
})

test('a Sunday ends its week', () => {
  expect(weekOf('2026-12-27')).toEqual({ from: '2026-12-21', to: '2026-12-27' })
  expect(weekOf('2026-12-28')).toEqual({ from: '2026-12-28', to: '2027-01-03' })
})
