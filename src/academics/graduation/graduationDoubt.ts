import { type DateKey, formatShortDate } from '../../core/format/dates.ts'
import { formatNumber } from '../../core/format/numbers.ts'
import { type AcademicYearListItem, isYearOver } from '../../data/academics/academicYears.ts'
import type { EnrollmentListItem } from '../../data/academics/enrollments.ts'
import { groupBy } from '../../data/byId.ts'

/** A warning to confirm before students graduate in a year that has not ended yet, or null. */
export function graduationDoubt(
  year: AcademicYearListItem,
  leavers: readonly Pick<EnrollmentListItem, 'classLabel'>[],
  today: DateKey,
): string | null {
  if (isYearOver(year) || year.endDate < today) return null
  const when =
    year.startDate > today ? `begins on ${formatShortDate(year.startDate)}` : `ends on ${formatShortDate(year.endDate)}`
  const classes = [...groupBy(leavers, ({ classLabel }) => classLabel)].map(
    ([name, { length }]) => `${name} (${formatNumber(length)})`,
  )
  return `${year.label} ${when}. These students would leave now: ${classes.join(', ')}.`
}
