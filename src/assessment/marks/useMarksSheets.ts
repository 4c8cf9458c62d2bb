import type { Uuid } from '../../core/api/wireTypes.ts'
import { formatNumber } from '../../core/format/numbers.ts'
import { isListKnown } from '../../core/listState.ts'
import {
  isInBucket,
  type MarksBucket,
  type MarksEntryItem,
  useMarksEntriesInfiniteQuery,
} from '../../data/assessment/marks.ts'
import { type ListRows, useLongListRows } from '../../shell/kit/lists/listRows.ts'
import { useWholeList } from '../../shell/kit/lists/useWholeList.ts'
import { unlessAll } from '../../shell/search/useAddressFilters.ts'
import { filterMarksEntries, type MarksFilters } from './marksFilters.ts'
import { usePublishedChoices } from './usePublishedChoices.ts'

/** Whether all pages have been loaded. */
export const isFullyLoaded = (list: ListRows<MarksEntryItem>) => isListKnown(list) && !list.pages?.hasNextPage

/** A count of the loaded sheets: "12", or "12+" if there are more pages. */
export function loadedCountText(lists: readonly ListRows<MarksEntryItem>[], figure: number): string {
  if (lists.every(isListKnown)) return formatNumber(figure) + (lists.every(isFullyLoaded) ? '' : '+')
  return lists.some(({ status }) => status === 'loading') ? '…' : '—'
}

/**
 * The sheets of each state. Sheets to be reviewed are loaded completely; those waiting for teachers only when needed.
 * There are about a thousand published sheets a year, so only their first page is loaded, and more on demand.
 */
export function useMarksSheets(instituteId: Uuid | null, filters: MarksFilters, needsWaiting: boolean) {
  const { bucket } = filters
  const choices = usePublishedChoices(instituteId, filters)
  const sought = { ...choices.sought, examId: unlessAll(filters.exam), teacherId: unlessAll(filters.teacher) }
  const isNamed = [filters.subject, filters.class, filters.section].some(unlessAll)
  const ready = useMarksEntriesInfiniteQuery(instituteId, 'ready')
  const pages = {
    waiting: useMarksEntriesInfiniteQuery(instituteId, 'waiting'),
    ready,
    // Unless published sheets are shown, only their count is needed, so load the sheets to be reviewed first.
    published: useMarksEntriesInfiniteQuery(instituteId, 'published', {}, bucket === 'published' || !ready.isPending),
  }
  // The service searches by id, so wait for the ids of the chosen names.
  const isSearched = bucket === 'published' && !(isNamed && choices.isLoading)
  const found = useMarksEntriesInfiniteQuery(instituteId, 'published', sought, isSearched)
  useWholeList(pages.waiting, needsWaiting || bucket === 'waiting')
  useWholeList(pages.ready)

  // A sheet leaves its list as soon as its status changes.
  const rowsOf = (own: MarksBucket) => (sheets: MarksEntryItem[]) => sheets.filter((sheet) => isInBucket(own, sheet))
  const all = {
    waiting: useLongListRows(pages.waiting, rowsOf('waiting')),
    ready: useLongListRows(pages.ready, rowsOf('ready')),
    published: useLongListRows(pages.published, rowsOf('published')),
  }
  const chosen = bucket === 'published' ? found : pages[bucket]
  return {
    all,
    /** All loaded sheets, including those hidden by the filters. The filter menus offer the values of these sheets. */
    loaded: useLongListRows(chosen, rowsOf(bucket)).items,
    known: choices.known,
    shown: useLongListRows(chosen, (sheets) => filterMarksEntries(sheets, filters)),
  }
}
