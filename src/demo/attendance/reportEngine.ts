import { type DateKey, toLocalDateKey } from '../../core/format/dates.ts'
import { dateKeysBetween, isSunday } from '../../data/assessment/examDays.ts'
import type { AttendanceMethod } from '../../data/attendance/attendanceConfig.ts'
import { resolveAttendanceConfigVersion } from '../../data/attendance/attendanceSlots.ts'
import { distinctBy, groupBy } from '../../data/byId.ts'
import type { StudentKey } from '../../data/classes/sectionKeys.ts'
import { loadLocalAttendanceConfig } from './localConfig.ts'
import { isSubmitted, type LocalRegister, listSectionRegisters } from './localRegisters.ts'
import { type MonthKey, monthName, monthsBetween, rangeOfMonth } from './months.ts'
import { type AttendanceReportSection, listDirectoryReportSections, sectionLabel } from './reportSections.ts'

/** Attendance reports from the registers stored on this device. */

export interface ReportRange {
  from: DateKey
  to: DateKey
  holidayDates?: readonly DateKey[]
}

/** A slot is one student at one time of a day for which a register was submitted. */
export interface SlotCounts {
  expectedSlots: number
  presentSlots: number
  absentSlots: number
  leaveSlots: number
}

interface SectionAttendanceReport extends SlotCounts {
  sectionKey: string
  from: DateKey
  to: DateKey
  workingDays: number
  attendancePct: number
  methodSegments: { from: DateKey; to: DateKey; method: AttendanceMethod }[]
  byStudent: (SlotCounts & { studentId: StudentKey; attendancePct: number })[]
  /** Working days without a submitted register. */
  incompleteDays: DateKey[]
}

/** In percent, with one decimal. Slots on leave are not counted. */
function attendanceRatePct(present: number, expected: number, leave: number): number {
  const base = expected - leave
  return base <= 0 ? 100 : Math.round((present / base) * 1000) / 10
}

export const rateOf = ({ presentSlots, expectedSlots, leaveSlots }: SlotCounts) =>
  attendanceRatePct(presentSlots, expectedSlots, leaveSlots)

export function sumSlots(counts: readonly SlotCounts[]): SlotCounts {
  const sum = (part: keyof SlotCounts) => counts.reduce((total, own) => total + own[part], 0)
  return {
    expectedSlots: sum('expectedSlots'),
    presentSlots: sum('presentSlots'),
    absentSlots: sum('absentSlots'),
    leaveSlots: sum('leaveSlots'),
  }
}

function countSlots(registers: readonly LocalRegister[], studentId: StudentKey): SlotCounts {
  const leaveSlots = registers.filter(({ leaveIds }) => leaveIds.includes(studentId)).length
  // A student who is listed as both absent and on leave counts as on leave.
  const absentSlots = registers.filter(
    ({ leaveIds, absentIds }) => absentIds.includes(studentId) && !leaveIds.includes(studentId),
  ).length
  const expectedSlots = registers.length
  return { expectedSlots, presentSlots: expectedSlots - absentSlots - leaveSlots, absentSlots, leaveSlots }
}

const isWorkingDay = (date: DateKey, holidays: readonly DateKey[] = []) => !isSunday(date) && !holidays.includes(date)

export function buildSectionAttendanceReport(
  { sectionKey, classLabel, section, studentIds }: AttendanceReportSection,
  { from, to, holidayDates }: ReportRange,
): SectionAttendanceReport {
  const days = dateKeysBetween(from, to).filter((date) => isWorkingDay(date, holidayDates))
  const submitted = groupBy(listSectionRegisters(sectionKey).filter(isSubmitted), ({ date }) => date)
  const registers = days.flatMap((date) => distinctBy(submitted.get(date) ?? [], ({ slotId }) => slotId))
  const byStudent = studentIds.map((studentId) => {
    const counts = countSlots(registers, studentId)
    return { studentId, ...counts, attendancePct: rateOf(counts) }
  })
  const counts = sumSlots(byStudent)

  const configs = loadLocalAttendanceConfig()
  const methodOf = (attendanceDate: DateKey): AttendanceMethod =>
    submitted.get(attendanceDate)?.[0]?.method ??
    resolveAttendanceConfigVersion({ configs, attendanceDate, classCode: classLabel, sectionCode: section })?.method ??
    'daily'

  return {
    sectionKey,
    from,
    to,
    workingDays: days.length,
    ...counts,
    attendancePct: rateOf(counts),
    methodSegments: segmentsOf(days, methodOf),
    byStudent,
    incompleteDays: days.filter((date) => !submitted.has(date)),
  }
}

/** Groups consecutive days with the same method. */
function segmentsOf(days: readonly DateKey[], methodOf: (day: DateKey) => AttendanceMethod) {
  const segments: SectionAttendanceReport['methodSegments'] = []
  for (const day of days) {
    const method = methodOf(day)
    const last = segments.at(-1)
    if (last?.method === method) last.to = day
    else segments.push({ from: day, to: day, method })
  }
  return segments
}

type Sections = readonly AttendanceReportSection[]

interface MonthlyAttendance {
  month: MonthKey
  /** "Sep 26" */
  label: string
  attendancePct: number
  presentSlots: number
  absentSlots: number
  workingDays: number
}

export function buildMonthlyAttendanceSeries(sections: Sections, range: ReportRange): MonthlyAttendance[] {
  return monthsBetween(range.from, range.to).map((month) => {
    const ownRange = { ...range, ...rangeOfMonth(month, range) }
    const reports = sections.map((section) => buildSectionAttendanceReport(section, ownRange))
    const counts = sumSlots(reports)
    return {
      month,
      label: `${monthName(month)} ${month.slice(2, 4)}`,
      attendancePct: rateOf(counts),
      presentSlots: counts.presentSlots,
      absentSlots: counts.absentSlots,
      workingDays: Math.max(0, ...reports.map(({ workingDays }) => workingDays)),
    }
  })
}

interface LowAttendance {
  /** Sections below this rate are listed. */
  thresholdPct: number
  /** Sections below this rate are marked as critical. */
  criticalPct: number
}

/** The sections whose attendance is below `thresholdPct`, lowest attendance first. */
export function listLowAttendanceSections(
  sections: Sections,
  range: ReportRange,
  { thresholdPct, criticalPct }: LowAttendance,
) {
  return sections
    .map((section) => {
      const report = buildSectionAttendanceReport(section, range)
      const status = report.attendancePct < criticalPct ? ('critical' as const) : ('watch' as const)
      return { ...report, label: sectionLabel(section), status }
    })
    .filter(({ expectedSlots, attendancePct }) => expectedSlots > 0 && attendancePct < thresholdPct)
    .sort((a, b) => a.attendancePct - b.attendancePct)
}

/** The students with at least `minAbsentSlots` absences: most absences first, then lowest attendance. */
export function listFrequentAbsentees(
  sections: Sections,
  range: ReportRange,
  { minAbsentSlots, limit }: { minAbsentSlots: number; limit: number },
) {
  return listStudentAttendance(sections, range)
    .filter(({ absentSlots }) => absentSlots >= minAbsentSlots)
    .sort((a, b) => b.absentSlots - a.absentSlots || a.attendancePct - b.attendancePct)
    .slice(0, limit)
}

export function listStudentAttendance(sections: Sections, range: ReportRange) {
  return sections.flatMap((section) =>
    buildSectionAttendanceReport(section, range).byStudent.map((student) => ({
      ...student,
      studentName: section.studentNames?.get(student.studentId) ?? student.studentId,
      label: sectionLabel(section),
    })),
  )
}

/** Returns the first day of the school year, which begins in April, with today and the first day of this month. */
export function academicYearRange(now = new Date()) {
  const to = toLocalDateKey(now)
  const year = now.getMonth() < 3 ? now.getFullYear() - 1 : now.getFullYear()
  return { from: `${year}-04-01`, to, monthStart: `${to.slice(0, 7)}-01` }
}

export function attendanceTrendPoints(period: 'year' | 'term' = 'year') {
  const { from, to, monthStart } = academicYearRange()
  const range = { from: period === 'year' ? from : monthStart, to }
  return buildMonthlyAttendanceSeries(listDirectoryReportSections(), range).map(({ label, attendancePct }) => ({
    m: label,
    v: attendancePct,
  }))
}

export function currentMonthSectionRates() {
  const { monthStart, to } = academicYearRange()
  return listDirectoryReportSections().map((section) => ({
    grade: sectionLabel(section),
    attendance: buildSectionAttendanceReport(section, { from: monthStart, to }).attendancePct,
    students: section.studentIds.length,
  }))
}
