import { formatShortDate, todayInTimeZone } from '../../core/format/dates.ts'
import { formatNumber } from '../../core/format/numbers.ts'
import { type AcademicYearListItem, isYearOver } from '../../data/academics/academicYears.ts'
import type { EnrollmentListItem } from '../../data/academics/enrollments.ts'
import { groupBy } from '../../data/byId.ts'

/**
 * A warning to confirm before students graduate or are promoted in a year that has not ended yet, or null. Registers and
 * marks list only active enrollments, and only single students can be set back.
 */
export function runningYearDoubt(
  year: AcademicYearListItem | undefined,
  leavers: readonly Pick<EnrollmentListItem, 'classLabel'>[],
): string | null {
  const today = todayInTimeZone()
  if (!year || leavers.length === 0 || isYearOver(year) || year.endDate < today) return null
  const when =
    year.startDate > today ? `begins on ${formatShortDate(year.startDate)}` : `ends on ${formatShortDate(year.endDate)}`
  const classes = [...groupBy(leavers, ({ classLabel }) => classLabel)].map(
    ([name, { length }]) => `${name} (${formatNumber(length)})`,
  )
  return `${year.label} ${when}. These students would leave registers and marks now: ${classes.join(', ')}.`
}
