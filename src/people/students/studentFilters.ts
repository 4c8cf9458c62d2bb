import type { StudentFilters } from '../../data/students.ts'
import { unlessAll } from '../../shell/useAddressFilters.ts'

/** The page's filters as its address names them, each with the value that filters nothing. */
export const STUDENT_FILTERS = { q: '', status: 'all', class: 'all', section: 'all', page: '1' }
export type StudentPageFilters = typeof STUDENT_FILTERS

/** What the service is asked for. It searches and filters, so that nobody is missed beyond the loaded rows. */
export function requestedStudents(filters: StudentPageFilters): StudentFilters {
  return {
    q: filters.q.trim() || undefined,
    status: unlessAll(filters.status),
    classLabel: unlessAll(filters.class),
    sectionLabel: unlessAll(filters.section),
  }
}
