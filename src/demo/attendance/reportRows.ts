import { type DateKey, todayInTimeZone } from '../../core/format/dates.ts'
import { inNumericOrder } from '../../core/format/inNumericOrder.ts'
import { addCalendarDays } from '../../data/assessment/examDays.ts'
import { distinctBy, groupBy } from '../../data/byId.ts'
import { normalizeSectionKey } from '../../data/classes/sectionKeys.ts'
import { isSubmitted, type LocalRegister, listRegistersByRecency } from './localRegisters.ts'
import {
  academicYearRange,
  buildSectionAttendanceReport,
  listStudentAttendance,
  type ReportRange,
  sumSlots,
} from './reportEngine.ts'
import { type AttendanceReportSection, sectionLabel } from './reportSections.ts'

type Sections = readonly AttendanceReportSection[]

export const sectionRows = (sections: Sections, range: ReportRange) =>
  sections.map((section) => ({
    ...buildSectionAttendanceReport(section, range),
    id: section.sectionKey,
    label: sectionLabel(section),
  }))

/** One row for each student, lowest attendance first. */
export const studentRows = (sections: Sections, range: ReportRange) =>
  listStudentAttendance(sections, range)
    .map((student) => ({ ...student, id: student.studentId }))
    .sort((a, b) => a.attendancePct - b.attendancePct || a.studentName.localeCompare(b.studentName))

export function classRows(sections: Sections, range: ReportRange) {
  const classes = groupBy(sections, ({ classLabel }) => classLabel)
  return [...classes]
    .map(([id, own]) => {
      const reports = sectionRows(own, range)
      const days = Math.max(...reports.map((report) => report.workingDays))
      return { id, sections: own.length, workingDays: days, ...sumSlots(reports) }
    })
    .sort((a, b) => inNumericOrder(a.id, b.id))
}

/**
 * One row for each teacher who has submitted registers. If no sections are known, the registers of all sections count.
 */
export function teacherRows(sections: Sections, { from, to }: ReportRange) {
  const known = new Set(sections.map(({ sectionKey }) => sectionKey))
  const registers = listRegistersByRecency().filter(
    (register) =>
      isSubmitted(register) &&
      register.date >= from &&
      register.date <= to &&
      (known.size === 0 || known.has(normalizeSectionKey(register.sectionKey))),
  )
  const sum = (own: LocalRegister[], marks: 'absentIds' | 'leaveIds') =>
    own.reduce((total, register) => total + register[marks].length, 0)
  return [...groupBy(registers, ({ markedById }) => markedById || 'unknown')]
    .map(([id, own]) => ({
      id,
      name: own[0]?.markedByName || id,
      submissions: own.length,
      sections: distinctBy(own, ({ sectionKey }) => sectionKey).length,
      absentMarks: sum(own, 'absentIds'),
      leaveMarks: sum(own, 'leaveIds'),
      lastSubmittedAt: own
        .map(({ submittedAt, updatedAt }) => submittedAt ?? updatedAt)
        .reduce((a, b) => (a > b ? a : b)),
    }))
    .sort((a, b) => b.submissions - a.submissions)
}

export const today = (): ReportRange => ({ from: todayInTimeZone(), to: todayInTimeZone() })

export const thisMonth = (): ReportRange => {
  const { monthStart, to } = academicYearRange()
  return { from: monthStart, to }
}

/** The week that contains the day, from Monday to Sunday. */
export function weekOf(day: DateKey): ReportRange {
  const monday = addCalendarDays(day, -((new Date(day).getUTCDay() + 6) % 7))
  return { from: monday, to: addCalendarDays(monday, 6) }
}
