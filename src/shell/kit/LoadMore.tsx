import { Button } from './Button.tsx'

export interface LoadMoreProps {
  /** What a long list's query knows of its next page. */
  pages: {
    hasNextPage: boolean
    isFetchingNextPage: boolean
    isFetchNextPageError: boolean
    fetchNextPage: () => unknown
  }
  label?: string
}

/** Below a long list, as long as there is more of it. After a failure the next try is the user's. */
export function LoadMore({ pages, label = 'Load more' }: LoadMoreProps) {
  if (!pages.hasNextPage) return null
  return (
    <div className="tv-load-more">
      {pages.isFetchNextPageError && !pages.isFetchingNextPage && (
        <p role="alert" className="tv-text-small tv-danger-text">
          The next rows could not be loaded.
        </p>
      )}
      <Button type="button" loading={pages.isFetchingNextPage} onClick={() => void pages.fetchNextPage()}>
        {pages.isFetchingNextPage ? 'Loading…' : label}
      </Button>
    </div>
  )
}
