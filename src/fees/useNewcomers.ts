import type { Uuid } from '../core/api/wireTypes.ts'
import { BUSY_FRESH_MS } from '../core/query/modules.ts'
import { useAdminQuery } from '../core/query/useAdminQuery.ts'
import { classCatalogueQuery } from '../data/classes/classes.ts'
import { studentsQuery } from '../data/people/students.ts'

/** Refetches students and classes when the fee desk opens, so that students admitted recently can be found. */
export function useNewcomers(instituteId: Uuid | null) {
  const onOpening = { staleTime: BUSY_FRESH_MS, notifyOnChangeProps: [] }
  useAdminQuery({ ...studentsQuery(instituteId), ...onOpening })
  useAdminQuery({ ...classCatalogueQuery(instituteId), ...onOpening })
}
