/*
 * Derives from the analytics series what the charts and headline figures need. One group of
 * functions tells whether a chart has anything to draw, each by applying its own condition to one
 * list of the series. The other part condenses the monthly lists into totals and an average. All
 * of it is computed from the series passed in, with nothing loaded or kept.
 */
import type { AnalyticsSeries } from './analytics.ts'

/**
 * Without the two month strings, every remaining key names a list, so `EntryOf` can take the type
 * of its entries.
 */
type Lists = Omit<AnalyticsSeries, 'fromMonth' | 'toMonth'>
type EntryOf<Name extends keyof Lists> = Lists[Name][number]

/** Returns a function that tells whether a chart has anything to draw. */
const someEntry =
  <Name extends keyof Lists>(name: Name, counts: (entry: EntryOf<Name>) => boolean) =>
  (series: AnalyticsSeries): boolean =>
    (series[name] as EntryOf<Name>[]).some(counts)

/**
 * Existing students are enough: a year with 0 new enrollments and 3 students in total still has a
 * line to draw.
 */
export const hasEnrollmentMonthlyData = someEntry(
  'enrollmentMonthly',
  ({ newEnrollments, totalStudents }) => newEnrollments > 0 || totalStudents > 0,
)
/**
 * Checks the marks and not the percentage, since months without attendance are listed too.
 */
export const hasAttendanceMonthlyData = someEntry('attendanceMonthly', ({ markCount }) => markCount > 0)
export const hasFeePaymentsData = someEntry('feePaymentsMonthly', ({ paymentCount }) => paymentCount > 0)
export const hasStudentStatusData = someEntry('studentStatus', ({ count }) => count > 0)
export const hasSubjectAveragesData = someEntry('subjectAverages', ({ scoreCount }) => scoreCount > 0)
export const hasLeaveMonthlyData = someEntry('leaveMonthly', ({ requested }) => requested > 0)
export const hasLeaveByStatusData = someEntry('leaveByStatus', ({ count }) => count > 0)
export const hasComplaintsByStatusData = someEntry('complaintsByStatus', ({ count }) => count > 0)
export const hasHomeworkMonthlyData = someEntry('homeworkMonthly', ({ created }) => created > 0)
export const hasAttendanceBreakdownData = someEntry('attendanceBreakdown', ({ count }) => count > 0)
export const hasEnrollmentByClassData = someEntry('enrollmentByClass', ({ count }) => count > 0)

interface AnalyticsHeadlineFigures {
  /** Average attendance in per cent, with one decimal. Null if no attendance was marked. */
  avgPresentPct: number | null
  feesCollected: number
  feePayments: number
  leaveRequested: number
  homeworkCreated: number
}

/**
 * An empty list gives 0, so the totals are never null, unlike the average.
 */
const sumOf = <Entry>(entries: Entry[], amount: (entry: Entry) => number) =>
  entries.reduce((sum, entry) => sum + amount(entry), 0)

export function analyticsHeadlineFigures(series: AnalyticsSeries): AnalyticsHeadlineFigures {
  // Months without a percentage must be left out of the divisor as well. Counted as 0 per cent,
  // they would pull the average down.
  const marked = series.attendanceMonthly.filter(({ presentPct, markCount }) => markCount > 0 && presentPct !== null)
  const marks = sumOf(marked, ({ markCount }) => markCount)
  // Weight each month by its number of marks.
  const weighted = sumOf(marked, ({ presentPct, markCount }) => (presentPct ?? 0) * markCount)
  // Multiplying by 10 before rounding keeps one decimal: 90 per cent of 10 marks and 80 per cent
  // of 20 give 2500 / 30 = 83.33…, shown as 83.3. The check for marks prevents a division by zero.
  return {
    avgPresentPct: marks > 0 ? Math.round((weighted / marks) * 10) / 10 : null,
    feesCollected: sumOf(series.feePaymentsMonthly, ({ collected }) => collected),
    feePayments: sumOf(series.feePaymentsMonthly, ({ paymentCount }) => paymentCount),
    leaveRequested: sumOf(series.leaveMonthly, ({ requested }) => requested),
    homeworkCreated: sumOf(series.homeworkMonthly, ({ created }) => created),
  }
}
