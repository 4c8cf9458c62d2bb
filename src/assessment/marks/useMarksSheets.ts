import { useEffect } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { formatNumber } from '../../core/format/numbers.ts'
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

/** Whether the list holds all that the service has. */
export const isWhole = (list: ListRows<MarksEntryItem>) => isListKnown(list) && !list.pages?.hasNextPage

/** A figure taken from the sheets at hand: "12", or "12+" while the service has more of them. */
export function figureOf(lists: readonly ListRows<MarksEntryItem>[], figure: number): string {
  if (lists.every(isListKnown)) return formatNumber(figure) + (lists.every(isWhole) ? '' : '+')
  return lists.some(({ status }) => status === 'loading') ? '…' : '—'
}

/**
 * The sheets of each state. Those to be reviewed are read as a whole, those that wait for the teachers once somebody looks
 * at them, and of the published ones, a thousand a year, the first page and whatever else is looked at.
 */
export function useMarksSheets(instituteId: Uuid | null, filters: MarksFilters, needsWaiting: boolean) {
  const { bucket } = filters
  const sought = { examId: unlessAll(filters.exam), teacherId: unlessAll(filters.teacher) }
  const ready = useMarksEntriesInfiniteQuery(instituteId, 'ready')
  const pages = {
    waiting: useMarksEntriesInfiniteQuery(instituteId, 'waiting'),
    ready,
    // For its figures alone the list must not hold up what is to be reviewed.
    published: useMarksEntriesInfiniteQuery(instituteId, 'published', {}, bucket === 'published' || !ready.isPending),
  }
  const found = useMarksEntriesInfiniteQuery(instituteId, 'published', sought, bucket === 'published')
  useWholeList(pages.waiting, needsWaiting || bucket === 'waiting')
  useWholeList(pages.ready)

  // A sheet leaves its list as soon as it is decided on.
  const rowsOf = (own: MarksBucket) => (sheets: MarksEntryItem[]) => sheets.filter((sheet) => isInBucket(own, sheet))
  const all = {
    waiting: useLongListRows(pages.waiting, rowsOf('waiting')),
    ready: useLongListRows(pages.ready, rowsOf('ready')),
    published: useLongListRows(pages.published, rowsOf('published')),
  }
  const chosen = bucket === 'published' ? found : pages[bucket]
  return {
    all,
    /** What the filters choose from. */
    loaded: useLongListRows(chosen, rowsOf(bucket)).items,
    shown: useLongListRows(chosen, (sheets) => filterMarksEntries(sheets, filters)),
  }
}
