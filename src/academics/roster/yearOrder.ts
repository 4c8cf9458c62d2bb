import type { AcademicYearListItem } from '../../data/academicYears.ts'

const byStart = (one: AcademicYearListItem, other: AcademicYearListItem) => one.startDate.localeCompare(other.startDate)

/** The last completed year that began earlier. */
export const yearBefore = (years: AcademicYearListItem[], year?: AcademicYearListItem) =>
  years
    .filter((other) => year && other.status === 'completed' && byStart(other, year) < 0)
    .sort(byStart)
    .at(-1)

/** The wanted year, else the next one to begin: nobody is moved into the past unasked. */
export function chooseTargetYear(years: AcademicYearListItem[], wantedId: string, source?: AcademicYearListItem) {
  const [next] = years.filter((year) => source && byStart(year, source) > 0).sort(byStart)
  return years.find(({ id }) => id === wantedId) ?? next ?? source
}
