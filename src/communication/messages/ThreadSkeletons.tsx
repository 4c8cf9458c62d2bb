import { ListSkeleton } from '../../shell/kit/lists/ListSkeleton.tsx'
import { SkeletonBlock } from '../../shell/kit/SkeletonBlock.tsx'

export const ThreadsSkeleton = () => (
  <div className="tv-messages__panes">
    <div className="tv-threads">
      <ListSkeleton label="Loading threads…" rows={5} />
    </div>
  </div>
)

export const MessagesSkeleton = () => (
  <div role="status" className="tv-bubbles">
    <span className="tv-visually-hidden">Loading messages…</span>
    <SkeletonBlock className="tv-bubble-skeleton" />
    <SkeletonBlock className="tv-bubble-skeleton tv-bubble-skeleton--own" />
    <SkeletonBlock className="tv-bubble-skeleton" />
  </div>
)
