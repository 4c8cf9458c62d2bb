import type { DateKey } from '../../core/format/dates.ts'
import { type Band, bandOf } from './bands.ts'
import { type MonthKey, monthName, monthsBetween, rangeOfMonth } from './months.ts'
import { buildSectionAttendanceReport, rateOf, sumSlots } from './reportEngine.ts'
import { type AttendanceReportSection, sectionLabel } from './reportSections.ts'

interface SchoolYear {
  from: DateKey
  /** Today, and not the end of the school year. */
  to: DateKey
}

type Sections = readonly AttendanceReportSection[]

/** "2026 — 2027" */
export const schoolYearLabel = ({ from }: SchoolYear) => `${from.slice(0, 4)} — ${Number(from.slice(0, 4)) + 1}`

const reportOf = (section: AttendanceReportSection, month: MonthKey, year: SchoolYear) =>
  buildSectionAttendanceReport(section, rangeOfMonth(month, year))

export interface ClassRow {
  id: string
  /** "10-A" */
  name: string
  rate: number
  students: number
  /** Change from the previous month: "+1.5%". */
  trend: string
}

function trendText(rate: number, before: number | undefined) {
  if (before === undefined) return '—'
  const change = Math.round((rate - before) * 10) / 10
  return `${change > 0 ? '+' : ''}${change}%`
}

/** One row for each section, highest attendance first. */
export function listClassRows(sections: Sections, month: MonthKey, year: SchoolYear): ClassRow[] {
  const before = monthsBetween(year.from, `${month}-01`).at(-2)
  return sections
    .map((section) => {
      const rate = reportOf(section, month, year).attendancePct
      return {
        id: section.sectionKey,
        name: sectionLabel(section),
        rate,
        students: section.studentIds.length,
        trend: trendText(rate, before ? reportOf(section, before, year).attendancePct : undefined),
      }
    })
    .sort((a, b) => b.rate - a.rate)
}

export const countBand = (rows: readonly ClassRow[], band: Band) =>
  rows.filter(({ rate }) => bandOf(rate).name === band).length

export function instituteRate(sections: Sections, month: MonthKey, year: SchoolYear): number {
  return sections.length === 0 ? 0 : rateOf(sumSlots(sections.map((section) => reportOf(section, month, year))))
}

/** Monthly rates of one section, from the start of the year to the chosen month. */
export const listYearToDate = (section: AttendanceReportSection, month: MonthKey, year: SchoolYear) =>
  monthsBetween(year.from, `${month}-01`).map((each) => ({
    month: each,
    label: monthName(each),
    rate: reportOf(section, each, year).attendancePct,
  }))
