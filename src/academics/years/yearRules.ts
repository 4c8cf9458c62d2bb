import type { DateKey } from '../../core/format/dates.ts'
import type { AcademicYearListItem, AcademicYearStatus } from '../../data/academics/academicYears.ts'
import type { EnrollmentStatus } from '../../data/academics/enrollments.ts'
import type { StatusBadges } from '../../shell/kit/StatusBadge.tsx'

type YearAction = 'edit' | 'activate' | 'archive' | 'delete'

/** The actions allowed for each status. Archived years can't be reopened. */
const YEAR_ACTIONS: Record<AcademicYearStatus, readonly YearAction[]> = {
  upcoming: ['edit', 'activate', 'delete'],
  active: ['edit', 'archive'],
  completed: ['activate', 'archive'],
  archived: [],
}

export const isYearActionAllowed = (status: AcademicYearStatus, action: YearAction) =>
  YEAR_ACTIONS[status]?.includes(action) ?? action === 'activate'

/**
 * The status of the active year once another one takes its place. A year that was activated too early becomes upcoming
 * again, because completed years can't be edited.
 */
export const statusAfterActive = ({ startDate }: Pick<AcademicYearListItem, 'startDate'>, today: DateKey) =>
  startDate > today ? 'upcoming' : 'completed'

export const YEAR_STATUS_BADGES: StatusBadges<AcademicYearStatus> = {
  upcoming: { label: 'Upcoming', tone: 'info' },
  active: { label: 'Active', tone: 'success' },
  completed: { label: 'Completed', tone: 'neutral' },
  archived: { label: 'Archived', tone: 'warning' },
}

/** Status badges for the enrollments of a year. */
export const RECORD_STATUS_BADGES: StatusBadges<EnrollmentStatus> = {
  active: { label: 'Active', tone: 'success' },
  completed: { label: 'Completed', tone: 'neutral' },
  transferred: { label: 'Transferred', tone: 'info' },
  dropped_out: { label: 'Dropped Out', tone: 'danger' },
  graduated: { label: 'Graduated', tone: 'warning' },
}

const CODE_LENGTH = 50

/**
 * "Summer term 2028" → "Summer-term-2028". Codes are hidden and stay when a year is renamed, so the next year of that
 * name gets "Summer-term-2028-2".
 */
export function yearCodeOf(label: string, years: readonly Pick<AcademicYearListItem, 'code'>[]): string {
  const taken = new Set(years.map(({ code }) => code.toLowerCase()))
  const plain = label.trim().replaceAll(/\s+/g, '-').slice(0, CODE_LENGTH)
  let code = plain
  for (let count = 2; taken.has(code.toLowerCase()); count += 1) {
    const ending = `-${count}`
    code = plain.slice(0, CODE_LENGTH - ending.length) + ending
  }
  return code
}
