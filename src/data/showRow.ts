import type { QueryClient } from '@tanstack/react-query'
import type { AdminPages } from '../core/query/useAdminPages.ts'
import type { AdminQuery } from '../core/query/useAdminQuery.ts'
import type { AdminListResult } from './loading.ts'

interface Rows<Row> {
  items: Row[]
}

/**
 * Shows a change in a list at once: to read it again, with everybody's names, takes a while. Null takes the row out.
 * `useWrite` reads the list again all the same.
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
    // The other rows are as old as before. The device saves only what has another time.
    { updatedAt: (cache.getQueryState(queryKey)?.dataUpdatedAt ?? 0) + 1 },
  )
}
