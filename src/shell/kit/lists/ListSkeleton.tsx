import type { CSSProperties, ReactNode } from 'react'
import { SkeletonBlock } from '../SkeletonBlock.tsx'
import type { DataTableProps } from './DataTable.tsx'

interface ListSkeletonProps extends Pick<DataTableProps<never>, 'rowHeight' | 'cardHeight'> {
  label?: ReactNode
  rows?: number
  /** Shows cards at every width, not only on phones. */
  areCards?: boolean
}

/** Placeholder for rows that are loading, as high as the real ones. The label says what is loading. */
export function ListSkeleton(props: ListSkeletonProps) {
  const { label, rows = 14, rowHeight = 48, cardHeight = rowHeight, areCards = false } = props
  const heights = { '--tv-row-height': `${rowHeight / 16}rem`, '--tv-card-height': `${cardHeight / 16}rem` }
  return (
    <div
      role="status"
      className={`tv-list-skeleton ${areCards ? 'tv-list-skeleton--cards' : ''}`}
      style={heights as CSSProperties}
    >
      {label && <p className="tv-list-skeleton__label">{label}</p>}
      {Array.from({ length: rows }, (_, row) => (
        // The rows are all alike, so use the index as the key.
        <div key={row} className="tv-list-skeleton__row">
          <SkeletonBlock className="tv-list-skeleton__name" />
          <SkeletonBlock className="tv-list-skeleton__end" />
        </div>
      ))}
    </div>
  )
}
