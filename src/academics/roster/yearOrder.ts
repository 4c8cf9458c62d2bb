import { type DateKey, daysBefore } from '../../core/format/dates.ts'
import type { AcademicYearListItem } from '../../data/academics/academicYears.ts'

const byStart = (one: AcademicYearListItem, other: AcademicYearListItem) => one.startDate.localeCompare(other.startDate)

/** How many days before a year ends its students can be promoted to the next one. */
const PREPARATION_DAYS = 90

/**
 * The latest completed year, whose students may still have to move into the active one. None when the active year
 * itself nears its end: students who are left behind by then were held back.
 */
export function yearToClear(years: AcademicYearListItem[], active: AcademicYearListItem | undefined, today: DateKey) {
  if (!active || active.endDate <= daysBefore(today, -PREPARATION_DAYS)) return undefined
  return years
    .filter((year) => year.status === 'completed' && byStart(year, active) < 0)
    .sort(byStart)
    .at(-1)
}

/** The wanted year, else the next one to begin. An earlier year is never suggested. */
export function chooseTargetYear(years: AcademicYearListItem[], wantedId: string, source?: AcademicYearListItem) {
  const [next] = years.filter((year) => source && byStart(year, source) > 0).sort(byStart)
  return years.find(({ id }) => id === wantedId) ?? next ?? source
}
