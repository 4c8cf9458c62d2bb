import { useEffect } from 'react'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { listViewOfPages, loadedCountText, resolveWritesEnabled } from '../../core/listState.ts'
import { listStudents, studentDtosToListItems, useStudentsDirectoryInfiniteQuery } from '../../data/students.ts'
import { isNearLastPage, pageOfRows } from './pagedRows.ts'
import { requestedStudents, type StudentPageFilters } from './studentFilters.ts'

/** The students that pass the filters, and the page of them that is shown. */
export function useStudentPages(filters: StudentPageFilters) {
  const institute = useInstituteContext()
  const isReady = resolveWritesEnabled(institute)
  const requested = requestedStudents(filters)
  const pages = useStudentsDirectoryInfiniteQuery(institute.activeInstituteId, requested, isReady)
  const { hasNextPage, isFetching, isFetchNextPageError, isPlaceholderData, fetchNextPage } = pages
  const list = listViewOfPages(institute, pages)
  const asked = Number(filters.page) - 1

  // After a failure the next try is the user's, else it would be repeated without end.
  const mayFetch = hasNextPage && !isFetching && !isFetchNextPageError && !isPlaceholderData
  const wantsMore = mayFetch && isNearLastPage(list.items.length, asked)
  useEffect(() => {
    if (wantsMore) void fetchNextPage({ cancelRefetch: false })
  }, [wantsMore, fetchNextPage])

  /** Every student that passes the filters. The list stays as short as it is, since each change reads its pages again. */
  async function readAll() {
    if (pages.isSuccess && !hasNextPage && !isPlaceholderData) return list.items
    return studentDtosToListItems(await listStudents({ instituteId: institute.activeInstituteId ?? '', ...requested }))
  }

  return {
    pages,
    list,
    shown: pageOfRows(list.items, asked),
    countText: loadedCountText(list, pages),
    mayFetch,
    readAll,
  }
}

export type StudentPages = ReturnType<typeof useStudentPages>
