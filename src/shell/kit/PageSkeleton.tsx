import { SkeletonBlock } from './SkeletonBlock.tsx'

/** The shape of a page that is on its way: key figures above a card with text. */
export function PageSkeleton() {
  return (
    <div className="tv-page-skeleton">
      <div className="tv-kpi-grid">
        <SkeletonBlock className="tv-page-skeleton__kpi" />
        <SkeletonBlock className="tv-page-skeleton__kpi" />
        <SkeletonBlock className="tv-page-skeleton__kpi" />
        <SkeletonBlock className="tv-page-skeleton__kpi" />
      </div>
      <div className="tv-page-skeleton__box">
        <SkeletonBlock className="tv-page-skeleton__head" />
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
