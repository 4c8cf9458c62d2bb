import { SkeletonBlock } from './SkeletonBlock.tsx'

/**
 * Placeholder for a page that is loading: key figures above a card with text. The label says what is loading: "Loading
 * fees…".
 */
export function PageSkeleton({ label }: { label?: string }) {
  return (
    <div role={label && 'status'} className="tv-page-skeleton">
      <div className="tv-kpi-grid">
        <SkeletonBlock className="tv-page-skeleton__kpi" />
        <SkeletonBlock className="tv-page-skeleton__kpi" />
        <SkeletonBlock className="tv-page-skeleton__kpi" />
        <SkeletonBlock className="tv-page-skeleton__kpi" />
      </div>
      <div className="tv-page-skeleton__box">
        <SkeletonBlock className="tv-page-skeleton__head">{label}</SkeletonBlock>
        <div className="tv-page-skeleton__lines">
          <SkeletonBlock className="tv-page-skeleton__line" />
          <SkeletonBlock className="tv-page-skeleton__line" />
          <SkeletonBlock className="tv-page-skeleton__line" />
          <SkeletonBlock className="tv-page-skeleton__line" />
        </div>
      </div>
    </div>
  )
}
