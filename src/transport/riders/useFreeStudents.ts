import type { Uuid } from '../../core/api/wireTypes.ts'
import { inNumericOrder } from '../../core/format/inNumericOrder.ts'
import { BUSY_FRESH_MS } from '../../core/query/modules.ts'
import { hasLeft, useStudentsListQuery } from '../../data/people/students.ts'
import type { TransportEnrollmentItem } from '../../data/transport/transportEnrollments.ts'
import { unlessAll } from '../../shell/search/useAddressFilters.ts'
import type { RiderFilters } from './riderRows.ts'

/** The students of a class who have no seat yet. A student can have only one. */
export function useFreeStudents(
  instituteId: Uuid,
  { class: level, section }: Pick<RiderFilters, 'class' | 'section'>,
  riders: readonly TransportEnrollmentItem[],
) {
  const place = { classLabel: unlessAll(level), sectionLabel: unlessAll(section) }
  // Refetch often, because students who need a seat have often been admitted the same day.
  const query = useStudentsListQuery(instituteId, place, true, { staleTime: BUSY_FRESH_MS })
  // Ignore the students of the previous class while loading, so that none is selected by mistake.
  const students = query.isPlaceholderData ? undefined : query.data?.items
  const present = students?.filter((student) => !hasLeft(student)) ?? []
  const riding = new Set(riders.filter(({ status }) => status === 'active').map(({ studentId }) => studentId))
  const free = present.filter(({ id }) => !riding.has(id)).sort((a, b) => inNumericOrder(a.name, b.name))
  const missing = query.isError ? 'Could not load students for transport enrollment' : 'Loading students…'
  const known = present.length > 0 ? 'Everyone here already has a bus.' : 'No students here yet.'
  return {
    free,
    /** How many students of the class have a seat. */
    taken: present.length - free.length,
    /** Shown if there are no students to choose from. */
    emptyText: students ? known : missing,
  }
}
