import { useEffect } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { isListKnown } from '../../core/listState.ts'
import { isInBucket, type MarksBucket, type MarksEntryItem, useMarksEntriesInfiniteQuery } from '../../data/marks.ts'
import type { LoadMoreProps } from '../../shell/kit/lists/LoadMore.tsx'
import { type ListRows, useLongListRows } from '../../shell/kit/lists/listRows.ts'
import { unlessAll } from '../../shell/useAddressFilters.ts'
import { filterMarksEntries, type MarksFilters } from './marksFilters.ts'

/** Reads on until the list is whole. After a failure the next try is the user's. */
function useWholeList(
  { hasNextPage, isFetching, isFetchNextPageError, fetchNextPage }: LoadMoreProps['pages'],
  isNeeded = true,
) {
  const readsOn = isNeeded && hasNextPage && !isFetching && !isFetchNextPageError
  useEffect(() => {
    if (readsOn) void fetchNextPage({ cancelRefetch: false })
  }, [readsOn, fetchNextPage])
}

/** Whether a figure that is taken from the list is true of the school. */
export const isWhole = (list: ListRows<MarksEntryItem>) => isListKnown(list) && !list.pages?.hasNextPage

/**
 * The sheets of each state. Those to be reviewed are read as a whole, those that wait for the teachers once somebody looks
 * at them, and of the published ones, a thousand a year, only as many as are looked at.
 */
export function useMarksSheets(instituteId: Uuid | null, filters: MarksFilters, needsWaiting: boolean) {
  const { bucket } = filters
  const sought = { examId: unlessAll(filters.exam), teacherId: unlessAll(filters.teacher) }
  const pages = {
    waiting: useMarksEntriesInfiniteQuery(instituteId, 'waiting'),
    ready: useMarksEntriesInfiniteQuery(instituteId, 'ready'),
    published: useMarksEntriesInfiniteQuery(instituteId, 'published', sought, bucket === 'published'),
  }
  useWholeList(pages.waiting, needsWaiting || bucket === 'waiting')
  useWholeList(pages.ready)

  // A sheet leaves its list as soon as it is decided on.
  const rowsOf = (own: MarksBucket) => (sheets: MarksEntryItem[]) => sheets.filter((sheet) => isInBucket(own, sheet))
  return {
    all: {
      waiting: useLongListRows(pages.waiting, rowsOf('waiting')),
      ready: useLongListRows(pages.ready, rowsOf('ready')),
      published: useLongListRows(pages.published, rowsOf('published')),
    },
    shown: useLongListRows(pages[bucket], (sheets) => filterMarksEntries(sheets, filters)),
  }
}
