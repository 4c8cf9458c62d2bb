import type { ReactNode } from 'react'
import { SkeletonBlock } from './SkeletonBlock.tsx'

/** Rows that are on their way, with a word about what is coming. */
export function ListSkeleton({ label, rows = 14 }: { label?: ReactNode; rows?: number }) {
  return (
    <div role="status" className="tv-list-skeleton">
      {label && <p className="tv-list-skeleton__label">{label}</p>}
      {Array.from({ length: rows }, (_, row) => (
        // The bars are all alike.
        <div key={row} className="tv-list-skeleton__row">
          <SkeletonBlock className="tv-list-skeleton__mark" />
          <SkeletonBlock className="tv-list-skeleton__name" />
          <SkeletonBlock className="tv-list-skeleton__end" />
        </div>
      ))}
    </div>
  )
}
