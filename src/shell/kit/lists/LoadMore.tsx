import { useEffect, useEffectEvent, useRef } from 'react'
import { Button } from '../Button.tsx'
import { scrollAreaOf } from './scrollArea.ts'

export interface LoadMoreProps {
  /** What a long list's query knows of its next page. */
  pages: {
    hasNextPage: boolean
    isFetching: boolean
    isFetchingNextPage: boolean
    isFetchNextPageError: boolean
    fetchNextPage: (options?: { cancelRefetch: boolean }) => unknown
  }
  label?: string
  /** For a list that is scrolled by thumb: loads as soon as its end draws near. */
  byItself?: boolean
}

/** So many pixels ahead that a thumb rarely reaches the end. */
const AHEAD = 900

/** Below a long list, as long as there is more of it. After a failure the next try is the user's. */
export function LoadMore({ pages, label = 'Load more', byItself = false }: LoadMoreProps) {
  const { hasNextPage, isFetching, isFetchingNextPage, isFetchNextPageError, fetchNextPage } = pages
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
