import type { Uuid } from '../../core/api/wireTypes.ts'
import { searchFor } from '../../core/format/searchText.ts'
import { type StudentListItem, useStudentsListQuery } from '../../data/students.ts'

/** Known students show at once; those whom a colleague has just added must be found too. */
const STALE_AFTER_MS = 60_000
const NOBODY: StudentListItem[] = []

/** Every student of the institute, of whom somebody may be linked with a parent. */
export function useLinkableStudents(instituteId: Uuid) {
  const { data, isLoading } = useStudentsListQuery(instituteId, {}, true, { staleTime: STALE_AFTER_MS })
  return { students: data?.items ?? NOBODY, isLoading }
}

const byName = new Intl.Collator(undefined, { numeric: true })

/** Who may still be chosen, by name. The search may span two fields: "mira class 5". */
export function studentCandidates(students: StudentListItem[], search: string, excludeIds: readonly Uuid[]) {
  const isFound = searchFor(search)
  const excluded = new Set(excludeIds)
  return students
    .filter(({ id, name, grade, admissionNumber, rollNo }) => {
      const text = [name, grade, admissionNumber, rollNo].filter((part) => part?.trim()).join(' ')
      return !excluded.has(id) && isFound([text])
    })
    .toSorted((a, b) => byName.compare(a.name, b.name))
}
