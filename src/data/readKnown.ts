import { adminQueryClient } from '../core/query/client.ts'
import { freshMsOf } from '../core/query/modules.ts'
import { type AdminQuery, fetchAdminQuery } from '../core/query/useAdminQuery.ts'

/**
 * Reuses data that other screens have loaded. If reading again fails, returns the cached data, because an old name is
 * better than none.
 */
export async function readKnown<Result>(query: AdminQuery<Result>): Promise<Result> {
  const client = adminQueryClient()
  return fetchAdminQuery(client, query, freshMsOf(query.queryKey)).catch((error: unknown) => {
    const known = client.getQueryData<Result>(query.queryKey)
    if (known === undefined) throw error
    return known
  })
}
