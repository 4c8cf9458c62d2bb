import type { StudentFilters } from '../../data/people/students.ts'
import { unlessAll } from '../../shell/search/useAddressFilters.ts'

/** The page's filters by URL parameter, each with the default that filters nothing. */
export const STUDENT_FILTERS = { q: '', status: 'all', class: 'all', section: 'all', page: '1' }
export type StudentPageFilters = typeof STUDENT_FILTERS

/** The filters as the API expects them. The service does the filtering, because not all students are loaded here. */
export function requestedStudents(filters: StudentPageFilters): StudentFilters {
  return {
    q: filters.q.trim() || undefined,
    status: unlessAll(filters.status),
    classLabel: unlessAll(filters.class),
    sectionLabel: unlessAll(filters.section),
  }
}
