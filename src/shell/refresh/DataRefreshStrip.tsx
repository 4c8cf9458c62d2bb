import { RefreshCw } from 'lucide-react'
import { useDataRefreshState } from '../../core/refresh/useDataRefresh.ts'

export function DataRefreshStrip() {
  const isRefreshing = useDataRefreshState().phase === 'refreshing'
  // The region is rendered even without a text, so that screen readers notice the text when it appears.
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
