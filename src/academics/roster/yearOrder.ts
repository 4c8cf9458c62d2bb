import type { AcademicYearListItem } from '../../data/academics/academicYears.ts'
import type { EnrollmentDto } from '../../data/academics/enrollments.ts'
import { groupBy } from '../../data/byId.ts'

const byStart = (one: AcademicYearListItem, other: AcademicYearListItem) => one.startDate.localeCompare(other.startDate)

/** The latest completed year that began earlier. */
export const yearBefore = (years: AcademicYearListItem[], year?: AcademicYearListItem) =>
  years
    .filter((other) => year && other.status === 'completed' && byStart(other, year) < 0)
    .sort(byStart)
    .at(-1)

type Seat = Pick<EnrollmentDto, 'sectionId'>

/** Whether a whole class still has to be moved on, not only a few students who were held back or forgotten. */
export function waitsForNextYear(waiting: readonly Seat[], arrived: readonly Seat[]): boolean {
  const sizes = (seats: readonly Seat[]) =>
    [...groupBy(seats, ({ sectionId }) => sectionId).values()].map(({ length }) => length)
  const usualSize = arrived.length / Math.max(1, sizes(arrived).length)
  return sizes(waiting).some((size) => size > usualSize / 2)
}

/** The wanted year, else the next one to begin. An earlier year is never suggested. */
export function chooseTargetYear(years: AcademicYearListItem[], wantedId: string, source?: AcademicYearListItem) {
  const [next] = years.filter((year) => source && byStart(year, source) > 0).sort(byStart)
  return years.find(({ id }) => id === wantedId) ?? next ?? source
}
