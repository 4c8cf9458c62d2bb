import { useCallback } from 'react'
import type { Uuid } from '../core/api/wireTypes.ts'
import { BUSY_FRESH_MS } from '../core/query/modules.ts'
import { byId } from '../data/byId.ts'
import { useCatalogClassesQuery } from '../data/classes/classes.ts'
import { type LeaveRequestDto, leaveRequestDtoToItem, useStudentLeaveQuery } from '../data/leave.ts'
import { useStudentsListQuery } from '../data/people/students.ts'

/**
 * Students' leave. `named` adds the names, which show "…" while they load, because a large institute has a hundred times
 * as many students as requests.
 */
export function useStudentLeave(instituteId: Uuid | null, enabled: boolean) {
  const query = useStudentLeaveQuery(instituteId, enabled)
  const students = useStudentsListQuery(instituteId, {}, enabled, { staleTime: BUSY_FRESH_MS })
  const classes = useCatalogClassesQuery(instituteId, enabled)
  const isNaming = students.isLoading || classes.isLoading
  const [directory, catalogue] = [students.data, classes.data]
  const named = useCallback(
    (requests: LeaveRequestDto[]) => {
      // If the names cannot be loaded, the rows show a part of the ids.
      const known = <Row extends { id: Uuid }>(rows: readonly Row[] | undefined) =>
        rows || !isNaming ? byId(rows ?? []) : undefined
      const lookups = {
        studentsById: known(directory?.items),
        classesById: known(catalogue?.classes),
        sectionsById: known(catalogue?.sections),
      }
      return requests.map((request) => leaveRequestDtoToItem(request, lookups))
    },
    [directory, catalogue, isNaming],
  )
  return { query, named, isNaming }
}
