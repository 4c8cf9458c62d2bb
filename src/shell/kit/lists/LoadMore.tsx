import { useEffect, useEffectEvent, useRef } from 'react'
import { Button } from '../Button.tsx'
import { usePrinting } from '../usePrinting.ts'
import { scrollAreaOf } from './scrollArea.ts'

export interface LoadMoreProps {
  /** The paging state of a long list's query. */
  pages: {
    hasNextPage: boolean
    isFetching: boolean
    isFetchingNextPage: boolean
    isFetchNextPageError: boolean
    fetchNextPage: (options?: { cancelRefetch: boolean }) => unknown
  }
  label?: string
  /** Loads the next page automatically when the user scrolls near the end of the list. */
  byItself?: boolean
}

/** Distance from the end, in pixels, at which the next page is loaded. Large enough that users rarely reach the end. */
const AHEAD = 900

/** Shown below a long list as long as there is more to load. After a failure, the user has to press the button. */
export function LoadMore({ pages, label = 'Load more', byItself = false }: LoadMoreProps) {
  const { hasNextPage, isFetching, isFetchingNextPage, isFetchNextPageError, fetchNextPage } = pages
  const isPrinting = usePrinting()
  const end = useRef<HTMLDivElement>(null)
  const isWaiting = byItself && hasNextPage && !isFetching && !isFetchNextPageError
  const loadMore = useEffectEvent(() => void fetchNextPage({ cancelRefetch: false }))

  useEffect(() => {
    if (!isWaiting || !end.current) return
    const observer = new IntersectionObserver((entries) => entries.at(-1)?.isIntersecting && loadMore(), {
      root: scrollAreaOf(end.current),
      rootMargin: `0px 0px ${AHEAD}px`,
    })
    observer.observe(end.current)
    return () => observer.disconnect()
  }, [isWaiting])

  if (!hasNextPage) return null
  return (
    <div ref={end} className="tv-load-more">
      {/* Printing can't wait for the service, so the paper says that it is not the whole list. */}
      {isPrinting && (
        <p className="tv-text-small">
          {`This list goes on. To print all of it, press "${label}" on the screen until the button is gone, then print again.`}
        </p>
      )}
      {isFetchNextPageError && !isFetchingNextPage && (
        <p role="alert" className="tv-text-small tv-danger-text">
          The next rows could not be loaded.
        </p>
      )}
      <Button type="button" loading={isFetchingNextPage} onClick={() => void fetchNextPage()}>
        {isFetchingNextPage ? 'Loading…' : label}
      </Button>
    </div>
  )
}
