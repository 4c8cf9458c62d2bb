import { infiniteQueryOptions, type QueryClient, useInfiniteQuery } from '@tanstack/react-query'
import { cancellableApiClient } from '../api/cancellable.ts'
import type { ApiClient } from '../api/client.ts'
import type { CursorPage } from '../api/lists.ts'
import type { AdminQueryKey } from './keys.ts'
import { freshMsOf } from './modules.ts'
import { rowsMeanwhile, unlessPointless } from './useAdminQuery.ts'

/** A long list that the service hands out page by page. Its key holds "infinite", so that no refresh rereads it all. */
export interface AdminPages<Row> {
  queryKey: AdminQueryKey
  /** Null asks for the first page. The client ends the request when nobody waits for the answer any more. */
  readPage: (cursor: string | null, client?: ApiClient) => Promise<CursorPage<Row>>
  enabled?: boolean
}

/** No refresh renews a long list, and others work in the same office: opened again after this time, it loads anew. */
const PAGES_STALE_TIME_MS = 300_000

function pagesOptions<Row>({ queryKey, readPage, enabled }: AdminPages<Row>) {
  return infiniteQueryOptions({
    queryKey,
    queryFn: ({ pageParam, signal }) => readPage(pageParam, cancellableApiClient(signal)),
    initialPageParam: null as string | null,
    staleTime: Math.min(PAGES_STALE_TIME_MS, freshMsOf(queryKey)),
    placeholderData: rowsMeanwhile(queryKey, enabled),
    getNextPageParam: ({ hasMore, nextCursor }) => (hasMore ? nextCursor : null),
    enabled: unlessPointless(enabled),
  })
}

export function useAdminPages<Row>(pages: AdminPages<Row>) {
  return useInfiniteQuery(pagesOptions(pages))
}

/** Like `adminQueryHook`. */
export function adminPagesHook<Given extends unknown[], Row>(pages: (...given: Given) => AdminPages<Row>) {
  return function usePages(...given: Given) {
    return useAdminPages(pages(...given))
  }
}

/** Like `prefetchAdminQuery`, for the first page. */
export function prefetchAdminPages<Row>(client: QueryClient, pages: AdminPages<Row>) {
  if (pages.enabled !== false) void client.prefetchInfiniteQuery(pagesOptions(pages))
}
