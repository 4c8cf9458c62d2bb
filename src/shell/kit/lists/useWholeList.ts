import { useEffect } from 'react'
import type { LoadMoreProps } from './LoadMore.tsx'

/**
 * Loads page after page while `isNeeded`, until the list is complete. After a failure, the user has to retry. Returns
 * whether pages are still being loaded.
 */
export function useWholeList(
  { hasNextPage, isFetching, isFetchNextPageError, fetchNextPage }: LoadMoreProps['pages'],
  isNeeded = true,
) {
  const isLoadingMore = isNeeded && hasNextPage && !isFetchNextPageError
  const mayFetch = isLoadingMore && !isFetching
  useEffect(() => {
    if (mayFetch) void fetchNextPage({ cancelRefetch: false })
  }, [mayFetch, fetchNextPage])
  return isLoadingMore
}
