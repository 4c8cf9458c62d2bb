import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { type ListViewState, listViewOfPages } from '../../core/listState.ts'
import { type ParentListItem, useParentsDirectoryInfiniteQuery } from '../../data/parents.ts'
import { type ParentsListFilters, serviceFilters, visibleParents } from './parentFilters.ts'

/** The parents who match, from the rows at hand and from the service. */
export function useParentsDirectory(filters: ParentsListFilters) {
  const institute = useInstituteContext()
  const pages = useParentsDirectoryInfiniteQuery(
    institute.activeInstituteId,
    serviceFilters(filters),
    institute.status === 'ready',
  )
  const loaded = listViewOfPages(institute, pages)
  const items = visibleParents(loaded.items, filters)
  // Until the service has answered, the rows are those of the last filter.
  const withoutRows = pages.isPlaceholderData ? 'loading' : 'empty'
  const status = loaded.status === 'ready' && items.length === 0 ? withoutRows : loaded.status
  const list: ListViewState<ParentListItem> = { ...loaded, items, status }
  return { list, pages }
}
