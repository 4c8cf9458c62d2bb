import { RefreshCw } from 'lucide-react'
import { useDataRefreshState } from '../../core/refresh/useDataRefresh.ts'

export function DataRefreshStrip() {
  const isRefreshing = useDataRefreshState().phase === 'refreshing'
  // The region stays, so that screen readers notice the text when it comes.
  return (
    <div className="tv-refresh-strip-region" role="status">
      {isRefreshing && (
        <p className="tv-refresh-strip">
          <RefreshCw aria-hidden />
          Updating data…
        </p>
      )}
    </div>
  )
}
