import { type InfiniteData, useQueryClient } from '@tanstack/react-query'
import type { CursorPage } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import {
  loadTeacherDetail,
  type TeacherListItem,
  teachersDirectoryPages,
  useTeachersDirectoryInfiniteQuery,
} from '../../data/teachers.ts'
import { useLongListRows } from '../../shell/kit/listRows.ts'
import { requestedTeachers, type TeacherPageFilters } from './teacherFilters.ts'

/** The teachers that pass the filters, as far as they are read. */
export function useTeacherPages(instituteId: Uuid | null, filters: TeacherPageFilters) {
  const cache = useQueryClient()
  const requested = requestedTeachers(filters)
  const pages = useTeachersDirectoryInfiniteQuery(instituteId, requested)
  const list = useLongListRows(pages)

  /** Puts a newer record in the place of its row, until the list is read again. Null: the teacher was deleted. */
  function keep(id: Uuid, teacher: TeacherListItem | null) {
    const { queryKey } = teachersDirectoryPages(instituteId, requested)
    cache.setQueryData<InfiniteData<CursorPage<TeacherListItem>>>(
      queryKey,
      (known) =>
        known && {
          ...known,
          pages: known.pages.map((page) => ({
            ...page,
            items: page.items.flatMap((row) => (row.id === id ? (teacher ?? []) : row)),
          })),
        },
      // The other rows are as old as before.
      { updatedAt: pages.dataUpdatedAt },
    )
  }
  /** The list may be days old. Without an answer the row stays as it is. */
  async function readAgain(id: Uuid) {
    const { teacher } = await loadTeacherDetail(id, instituteId)
    if (teacher) keep(id, teacher)
  }
  return { list, keep, readAgain }
}

export type TeacherPages = ReturnType<typeof useTeacherPages>
