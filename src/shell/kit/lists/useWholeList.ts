import { useEffect } from 'react'
import type { LoadMoreProps } from './LoadMore.tsx'

/**
 * Loads page after page until the list is complete, or as long as `isNeeded`. After a failure, the user has to retry.
 * Returns whether there is more to come.
 */
export function useWholeList(
  { hasNextPage, isFetching, isFetchNextPageError, fetchNextPage }: LoadMoreProps['pages'],
  isNeeded = true,
) {
  const isLoadingOn = isNeeded && hasNextPage && !isFetchNextPageError
  const isNext = isLoadingOn && !isFetching
  useEffect(() => {
    if (isNext) void fetchNextPage({ cancelRefetch: false })
  }, [isNext, fetchNextPage])
  return isLoadingOn
}
