import type { Uuid } from '../../core/api/wireTypes.ts'
import { inNumericOrder } from '../../core/format/inNumericOrder.ts'
import { type StudentListItem, useStudentsListQuery } from '../../data/people/students.ts'
import type { SearchOption } from '../../shell/kit/fields/searchOptions.ts'

/** Cached students show immediately, but refetch after this time to include those that colleagues have added. */
const STALE_AFTER_MS = 60_000
const NOBODY: StudentListItem[] = []

/** All students of the institute, to link one of them with a parent. */
export function useLinkableStudents(instituteId: Uuid) {
  const { data, isLoading, isLoadingError } = useStudentsListQuery(instituteId, {}, true, { staleTime: STALE_AFTER_MS })
  return { students: data?.items ?? NOBODY, isLoading, isLoadingError }
}

/** The students that can still be chosen, sorted by name. One search may match several fields: "mira class 5". */
export function studentOptions(students: StudentListItem[], excludeIds: readonly Uuid[]): SearchOption[] {
  const excluded = new Set(excludeIds)
  return students
    .filter(({ id }) => !excluded.has(id))
    .toSorted((a, b) => inNumericOrder(a.name, b.name))
    .map(({ id, name, grade, admissionNumber, rollNo }) => ({
      value: id,
      label: [name, grade, admissionNumber].filter(Boolean).join(' · '),
      text: [name, grade, admissionNumber, rollNo].filter((part) => part?.trim()).join(' '),
    }))
}
