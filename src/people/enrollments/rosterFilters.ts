import type { EnrollmentFilters } from '../../data/academics/enrollments.ts'
import { unlessAll } from '../../shell/search/useAddressFilters.ts'

/** The page's filters by URL parameter, each with the default that filters nothing. A blank year is the active one. */
export const ROSTER_FILTERS = { academicYearId: '', classId: 'all', sectionId: 'all', status: 'all', q: '' }
export type RosterPageFilters = typeof ROSTER_FILTERS

/** The filters as the API expects them, without the year. */
export const requestedEnrollments = ({ classId, sectionId, status }: RosterPageFilters): EnrollmentFilters => ({
  classId: unlessAll(classId),
  sectionId: unlessAll(sectionId),
  status: unlessAll(status),
})

export const isFiltered = (filters: RosterPageFilters) =>
  filters.q.trim() !== '' || Object.values(requestedEnrollments(filters)).some(Boolean)
