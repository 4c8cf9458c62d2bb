import { useEffect } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { findStudents, useStudentsDirectoryInfiniteQuery } from '../../data/students.ts'
import { useLongListRows } from '../../shell/kit/lists/listRows.ts'
import { usePhone } from '../../shell/kit/useMediaQuery.ts'
import { isNearLastPage, pageOfRows } from './pagedRows.ts'
import { requestedStudents, type StudentPageFilters } from './studentFilters.ts'

/** The students that pass the filters, and the page of them that is shown. */
export function useStudentPages(instituteId: Uuid | null, filters: StudentPageFilters) {
  const requested = requestedStudents(filters)
  const pages = useStudentsDirectoryInfiniteQuery(instituteId, requested)
  const { hasNextPage, isFetching, isFetchNextPageError, isPlaceholderData, fetchNextPage } = pages
  const all = useLongListRows(pages)
  const asked = Number(filters.page) - 1
  const shown = pageOfRows(all.items, asked)
  const isPhone = usePhone()

  // After a failure the next try is the user's, else it would be repeated without end.
  const mayFetch = hasNextPage && !isFetching && !isFetchNextPageError && !isPlaceholderData
  const wantsMore = mayFetch && isNearLastPage(all.items.length, asked)
  useEffect(() => {
    if (wantsMore) void fetchNextPage({ cancelRefetch: false })
  }, [wantsMore, fetchNextPage])

  /** Every student that passes the filters. The list stays as short as it is, since each change reads its pages again. */
  async function readAll() {
    if (pages.isSuccess && !hasNextPage && !isPlaceholderData) return all.items
    return findStudents({ instituteId: instituteId ?? '', ...requested })
  }

  return {
    pages,
    shown,
    countText: all.countText,
    readAll,
    /** A thumb scrolls through all of them, a table shows one page. */
    list: isPhone ? all : { ...all, items: shown.rows, pages: undefined },
  }
}

export type StudentPages = ReturnType<typeof useStudentPages>
