import { useQueryClient } from '@tanstack/react-query'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { showRow } from '../../data/showRow.ts'
import {
  loadTeacherDetail,
  type TeacherListItem,
  teachersDirectoryPages,
  useTeachersDirectoryInfiniteQuery,
} from '../../data/teachers.ts'
import { useLongListRows } from '../../shell/kit/lists/listRows.ts'
import { requestedTeachers, type TeacherPageFilters } from './teacherFilters.ts'

/** The teachers that pass the filters, as far as they are read. */
export function useTeacherPages(instituteId: Uuid | null, filters: TeacherPageFilters) {
  const cache = useQueryClient()
  const requested = requestedTeachers(filters)
  const pages = useTeachersDirectoryInfiniteQuery(instituteId, requested)
  const list = useLongListRows(pages)

  /** Puts a newer record in the place of its row, until the list is read again. Null: the teacher was deleted. */
  const keep = (id: Uuid, teacher: TeacherListItem | null) =>
    showRow(cache, teachersDirectoryPages(instituteId, requested), id, teacher)

  /** The list may be days old. Without an answer the row stays as it is. */
  async function readAgain(id: Uuid) {
    const { teacher } = await loadTeacherDetail(id, instituteId)
    if (teacher) keep(id, teacher)
  }
  return { list, keep, readAgain }
}

export type TeacherPages = ReturnType<typeof useTeacherPages>
