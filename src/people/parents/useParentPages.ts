import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { type ListViewState, listViewOfPages, loadedCountText, resolveWritesEnabled } from '../../core/listState.ts'
import { type ParentListItem, useParentsDirectoryInfiniteQuery } from '../../data/parents.ts'
import { type ParentPageFilters, requestedParents, visibleParents } from './parentFilters.ts'

/** The parents who pass the filters, from the rows at hand and from the service. */
export function useParentPages(filters: ParentPageFilters) {
  const institute = useInstituteContext()
  const isReady = resolveWritesEnabled(institute)
  const pages = useParentsDirectoryInfiniteQuery(institute.activeInstituteId, requestedParents(filters), isReady)
  const loaded = listViewOfPages(institute, pages)
  const items = visibleParents(loaded.items, filters)
  // Until the service has answered, the rows are those of the last filter.
  const withoutRows = pages.isPlaceholderData ? 'loading' : 'empty'
  const status = loaded.status === 'ready' && items.length === 0 ? withoutRows : loaded.status
  const list: ListViewState<ParentListItem> = { ...loaded, items, status }
  return { pages, list, countText: loadedCountText(list, pages) }
}

export type ParentPages = ReturnType<typeof useParentPages>
