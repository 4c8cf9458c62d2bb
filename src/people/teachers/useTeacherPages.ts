import { useQueryClient } from '@tanstack/react-query'
import type { Uuid } from '../../core/api/wireTypes.ts'
import {
  loadTeacherDetail,
  type TeacherListItem,
  teachersDirectoryPages,
  useTeachersDirectoryInfiniteQuery,
} from '../../data/people/teachers.ts'
import { showRow } from '../../data/showRow.ts'
import { useLongListRows } from '../../shell/kit/lists/listRows.ts'
import { requestedTeachers, type TeacherPageFilters } from './teacherFilters.ts'

/** The loaded teachers that pass the filters. */
export function useTeacherPages(instituteId: Uuid | null, filters: TeacherPageFilters) {
  const cache = useQueryClient()
  const requested = requestedTeachers(filters)
  const pages = useTeachersDirectoryInfiniteQuery(instituteId, requested)
  const list = useLongListRows(pages)

  /**
   * Replaces the teacher's row with a newer record until the list refetches. Null removes the deleted teacher's row.
   */
  const keep = (id: Uuid, teacher: TeacherListItem | null) =>
    showRow(cache, teachersDirectoryPages(instituteId, requested), id, teacher)

  /** Refetches one teacher, as the cached list may be days old. If that fails, the row stays as it is. */
  async function readAgain(id: Uuid) {
    const { teacher } = await loadTeacherDetail(id, instituteId)
    if (teacher) keep(id, teacher)
  }
  return { list, keep, readAgain }
}

export type TeacherPages = ReturnType<typeof useTeacherPages>
