import type { InfiniteData } from '@tanstack/react-query'
import { useMemo } from 'react'
import { formatNumber } from '../../../core/format/numbers.ts'
import { useInstituteContext } from '../../../core/institute/InstituteContext.tsx'
import { isListKnown, type ListViewState, listViewOfPages, listViewOfQuery } from '../../../core/listState.ts'
import type { QueryOutcome } from '../../../core/query/result.ts'
import type { LoadMoreProps } from './LoadMore.tsx'

/** The rows of a list page, in whatever state they are, for a `DataList`. */
export interface ListRows<Row> extends ListViewState<Row> {
  /**
   * Number of rows: "1,200", "100+" if there are more that the service does not count, or "…" while the number is
   * unknown.
   */
  countText: string
  /** The rows shown are still those of the previous filters. */
  isChanging: boolean
  refetch: () => unknown
  /** Loads further rows, for a list that is loaded page by page. */
  pages?: LoadMoreProps['pages']
}

interface ListQuery<Result> extends QueryOutcome<Result> {
  isPlaceholderData: boolean
  refetch: () => unknown
}

type OneAnswer<Row> = ListQuery<Parameters<typeof listViewOfQuery<Row>>[1]['data']>
type ManyPages<Row> = ListQuery<InfiniteData<{ items: Row[] }>> & LoadMoreProps['pages']

const same = (rows: unknown) => rows

/**
 * The rows of a list that is loaded in one request. `shown` selects or converts the rows for the page. Wrap it in
 * `useCallback`, so that the rows stay the same array until something changes.
 */
export function useListRows<Row, Shown = Row>(
  query: OneAnswer<Row>,
  shown = same as (rows: Row[]) => Shown[],
): ListRows<Shown> {
  const view = listViewOfQuery(useInstituteContext(), query)
  const items = useMemo(() => shown(view.items), [view.items, shown])
  return rowsOf(view, items, query)
}

/**
 * The rows of a long list that is loaded page by page. `found` filters the rows already loaded, so that results appear
 * while the service is still searching.
 */
export function useLongListRows<Row>(pages: ManyPages<Row>, found?: (rows: Row[]) => Row[]): ListRows<Row> {
  const view = listViewOfPages(useInstituteContext(), pages)
  if (!found) return { ...rowsOf(view, view.items, pages), pages }
  const rows = rowsOf(view, found(view.items), pages)
  const isSearching = rows.isChanging && rows.items.length === 0
  return { ...rows, status: isSearching ? 'loading' : rows.status, isChanging: false, pages }
}

function rowsOf<Row>(
  view: ListViewState<unknown>,
  items: Row[],
  query: ListQuery<unknown> & { hasNextPage?: boolean },
) {
  const status = view.status === 'ready' && items.length === 0 ? ('empty' as const) : view.status
  const isKnown = !query.isPlaceholderData && isListKnown({ status })
  return {
    ...view,
    items,
    status,
    countText: isKnown ? formatNumber(items.length) + (query.hasNextPage ? '+' : '') : '…',
    isChanging: query.isPlaceholderData,
    refetch: query.refetch,
  }
}
