import { type DateKey, formatDayLabel, formatShortDate, formatWeekday, toUtcDateKey } from '../../core/format/dates.ts'
import type { ExamListItem } from '../../data/assessment/exams.ts'
import { isCollegeMode } from '../../data/device/academicStructure.ts'

interface Days {
  startDate: DateKey
  endDate: DateKey
}

/** "Half-yearly · Mon, 2 Mar 2026 to Fri, 6 Mar 2026" */
export function formatExamHeader(name: string, { startDate, endDate }: Days): string {
  const days = [startDate, endDate].filter(Boolean).map(formatDayLabel)
  return [name.trim(), [...new Set(days)].join(' to ')].filter(Boolean).join(' · ')
}

export function formatExamDateRange({ startDate, endDate }: Days): string {
  if (!startDate) return 'TBD'
  return [...new Set([startDate, endDate || startDate])].map(formatDayLabel).join(' – ')
}

export function formatExamTimeRange({ startTime, endTime }: Pick<ExamListItem, 'startTime' | 'endTime'>): string {
  if (startTime && endTime) return `${startTime} – ${endTime}`
  if (startTime) return `From ${startTime}`
  return endTime ? `Until ${endTime}` : 'Time TBD'
}

type Marks = Pick<ExamListItem, 'totalMarks' | 'internalMarks' | 'externalMarks'>

/** "100 (Int 20 + Ext 80)" */
export function formatExamMarksSummary({ totalMarks, internalMarks, externalMarks }: Marks): string {
  const total = Math.max(totalMarks, 0)
  const parts = [
    internalMarks && internalMarks > 0 && `Int ${internalMarks}`,
    externalMarks && externalMarks > 0 && `Ext ${externalMarks}`,
  ]
  const given = parts.filter(Boolean)
  return given.length > 0 ? `${total} (${given.join(' + ')})` : String(total)
}

/** The exam's classes. Colleges call them batches. */
export const formatExamClassScope = ({ classScope, grade }: Pick<ExamListItem, 'classScope' | 'grade'>) =>
  classScope === 'all' ? `All ${isCollegeMode() ? 'batches' : 'classes'}` : grade || 'No classes'

/** "Monday · 2 Mar 2026" */
export const formatExamDayLabel = (date: DateKey) =>
  date ? `${formatWeekday(date)} · ${formatShortDate(date)}` : 'TBD'

/** "Monday · 2 Mar 2026 – Friday · 6 Mar 2026" */
export function formatPaperDateSpan(papers: readonly { date: DateKey }[]): string {
  const dates = papers.map(({ date }) => date).toSorted()
  if (dates.length === 0) return 'No papers scheduled'
  return [...new Set([dates[0]!, dates.at(-1)!])].map(formatExamDayLabel).join(' – ')
}

/** An exam is closed once its last day is over or its results are published. */
export const isExamClosed = ({ status, endDate }: Pick<ExamListItem, 'status' | 'endDate'>, today = toUtcDateKey()) =>
  status === 'published' || (endDate !== '' && endDate < today)
