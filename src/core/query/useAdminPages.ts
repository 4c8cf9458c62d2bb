import { infiniteQueryOptions, type QueryClient, useInfiniteQuery } from '@tanstack/react-query'
import { cancellableApiClient } from '../api/cancellable.ts'
import type { ApiClient } from '../api/client.ts'
import type { CursorPage } from '../api/lists.ts'
import type { AdminQueryKey } from './keys.ts'
import { freshMsOf } from './modules.ts'
import { enabledIfUseful, keepPreviousRows } from './useAdminQuery.ts'

/** A long list that loads page by page. Its key contains "infinite", so that a refresh does not reload all pages. */
export interface AdminPages<Row> {
  queryKey: AdminQueryKey
  /** `cursor` is null for the first page. `client` aborts the request when the answer is no longer needed. */
  readPage: (cursor: string | null, client?: ApiClient) => Promise<CursorPage<Row>>
  enabled?: boolean
}

/**
 * A long list loads again if it is opened later than this after its last load, because colleagues may have changed it
 * and a refresh does not reload it.
 */
const PAGES_STALE_TIME_MS = 300_000

function pagesOptions<Row>({ queryKey, readPage, enabled }: AdminPages<Row>) {
  return infiniteQueryOptions({
    queryKey,
    queryFn: ({ pageParam, signal }) => readPage(pageParam, cancellableApiClient(signal)),
    initialPageParam: null as string | null,
    staleTime: Math.min(PAGES_STALE_TIME_MS, freshMsOf(queryKey)),
    placeholderData: keepPreviousRows(queryKey, enabled),
    getNextPageParam: ({ hasMore, nextCursor }) => (hasMore ? nextCursor : null),
    enabled: enabledIfUseful(enabled),
  })
}

export function useAdminPages<Row>(pages: AdminPages<Row>) {
  return useInfiniteQuery(pagesOptions(pages))
}

/** Like `adminQueryHook`, for a long list that loads page by page. */
export function adminPagesHook<Given extends unknown[], Row>(pages: (...given: Given) => AdminPages<Row>) {
  return function usePages(...given: Given) {
    return useAdminPages(pages(...given))
  }
}

/** Like `prefetchAdminQuery`, for the first page. */
export function prefetchAdminPages<Row>(client: QueryClient, pages: AdminPages<Row>) {
  if (pages.enabled !== false) void client.prefetchInfiniteQuery(pagesOptions(pages))
}
