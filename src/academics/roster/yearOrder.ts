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

/** The years into which students of the given one can be promoted, the next one first. */
export const laterYears = (years: AcademicYearListItem[], source?: AcademicYearListItem) =>
  years.filter((year) => source && byStart(year, source) > 0).sort(byStart)

/** The wanted year if it is a later one, else the next to begin. Without a later year, the source year itself. */
export function chooseTargetYear(years: AcademicYearListItem[], wantedId: string, source?: AcademicYearListItem) {
  const later = laterYears(years, source)
  return later.find(({ id }) => id === wantedId) ?? later[0] ?? source
}
