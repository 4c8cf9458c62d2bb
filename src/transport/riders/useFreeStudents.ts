import type { Uuid } from '../../core/api/wireTypes.ts'
import { inNumericOrder } from '../../core/format/inNumericOrder.ts'
import { BUSY_FRESH_MS } from '../../core/query/modules.ts'
import { hasLeft, useStudentsListQuery } from '../../data/students.ts'
import type { TransportEnrollmentItem } from '../../data/transport/transportEnrollments.ts'
import { unlessAll } from '../../shell/useAddressFilters.ts'
import type { RiderFilters } from './riderRows.ts'

/** Who of a class could get a seat: a student takes one bus only. */
export function useFreeStudents(
  instituteId: Uuid,
  { class: level, section }: Pick<RiderFilters, 'class' | 'section'>,
  riders: readonly TransportEnrollmentItem[],
) {
  const place = { classLabel: unlessAll(level), sectionLabel: unlessAll(section) }
  // Those who need a seat have often been admitted today.
  const query = useStudentsListQuery(instituteId, place, true, { staleTime: BUSY_FRESH_MS })
  // Those of the class before could be ticked by mistake.
  const students = query.isPlaceholderData ? undefined : query.data?.items
  const present = students?.filter((student) => !hasLeft(student)) ?? []
  const riding = new Set(riders.filter(({ status }) => status === 'active').map(({ studentId }) => studentId))
  const free = present.filter(({ id }) => !riding.has(id)).sort((a, b) => inNumericOrder(a.name, b.name))
  const missing = query.isError ? 'Could not load students for transport enrollment' : 'Loading students…'
  const known = present.length > 0 ? 'Everyone here already has a bus.' : 'No students here yet.'
  return {
    free,
    /** How many of the class ride already. */
    taken: present.length - free.length,
    /** Why there is nobody to choose. */
    emptyText: students ? known : missing,
  }
}
