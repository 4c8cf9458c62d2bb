import { useEffect } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { findStudents, useStudentsDirectoryInfiniteQuery } from '../../data/people/students.ts'
import { useLongListRows } from '../../shell/kit/lists/listRows.ts'
import { usePhone } from '../../shell/kit/useMediaQuery.ts'
import { usePrinting } from '../../shell/kit/usePrinting.ts'
import { isNearLastPage, pageOfRows } from './pagedRows.ts'
import { requestedStudents, type StudentPageFilters } from './studentFilters.ts'

/** The students that pass the filters, and the page to show. */
export function useStudentPages(instituteId: Uuid | null, filters: StudentPageFilters) {
  const requested = requestedStudents(filters)
  const pages = useStudentsDirectoryInfiniteQuery(instituteId, requested)
  const { hasNextPage, isFetching, isFetchNextPageError, isPlaceholderData, fetchNextPage } = pages
  const all = useLongListRows(pages)
  const asked = Number(filters.page) - 1
  const shown = pageOfRows(all.items, asked)
  const isPhone = usePhone()
  const isPrinting = usePrinting()

  // After a failure only the user retries, as automatic retries would never end.
  const mayFetch = hasNextPage && !isFetching && !isFetchNextPageError && !isPlaceholderData
  const wantsMore = mayFetch && isNearLastPage(all.items.length, asked)
  useEffect(() => {
    if (wantsMore) void fetchNextPage({ cancelRefetch: false })
  }, [wantsMore, fetchNextPage])

  /**
   * Returns every student that passes the filters. They are not added to the list, which refetches all its pages after
   * each change.
   */
  async function readAll() {
    if (pages.isSuccess && !hasNextPage && !isPlaceholderData) return all.items
    return findStudents({ instituteId: instituteId ?? '', ...requested })
  }

  return {
    pages,
    shown,
    countText: all.countText,
    readAll,
    /** Phones scroll through all rows; a table shows one page. Paper gets all rows that are loaded. */
    list: isPhone && !isPrinting ? all : { ...all, items: isPrinting ? all.items : shown.rows, pages: undefined },
  }
}

export type StudentPages = ReturnType<typeof useStudentPages>
