import type { Uuid } from '../core/api/wireTypes.ts'
import { BUSY_FRESH_MS } from '../core/query/modules.ts'
import { useAdminQuery } from '../core/query/useAdminQuery.ts'
import { classCatalogueQuery } from '../data/classes.ts'
import { studentsQuery } from '../data/students.ts'

/** Reads students and classes again when the fee desk opens: whoever was admitted an hour ago may stand at the counter. */
export function useNewcomers(instituteId: Uuid | null) {
  const onOpening = { staleTime: BUSY_FRESH_MS, notifyOnChangeProps: [] }
  useAdminQuery({ ...studentsQuery(instituteId), ...onOpening })
  useAdminQuery({ ...classCatalogueQuery(instituteId), ...onOpening })
}
