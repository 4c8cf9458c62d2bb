import type { QueryClient } from '@tanstack/react-query'
import type { AdminPages } from '../core/query/useAdminPages.ts'
import type { AdminQuery } from '../core/query/useAdminQuery.ts'
import type { AdminListResult } from './loading.ts'

interface Rows<Row> {
  items: Row[]
}

/**
 * Shows a change in a cached list at once, because reading it again, with all names, takes a while. Null removes the
 * row. `useWrite` still reads the list again.
 */
export function showRow<Row extends { id: string }>(
  cache: QueryClient,
  { queryKey }: AdminQuery<AdminListResult<Row>> | AdminPages<Row>,
  id: string,
  changes: Partial<Row> | null,
) {
  const changed = (part: Rows<Row>) => ({
    ...part,
    items: part.items.flatMap((row) => (row.id !== id ? row : changes ? { ...row, ...changes } : [])),
  })
  cache.setQueryData<Rows<Row> | { pages: Rows<Row>[] }>(
    queryKey,
    (known) => known && ('pages' in known ? { ...known, pages: known.pages.map(changed) } : changed(known)),
    // Keep the age of the data, because the other rows are unchanged. Add 1 ms, because the device only saves data with
    // a new time.
    { updatedAt: (cache.getQueryState(queryKey)?.dataUpdatedAt ?? 0) + 1 },
  )
}
