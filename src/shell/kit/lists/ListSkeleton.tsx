import type { CSSProperties, ReactNode } from 'react'
import { SkeletonBlock } from '../SkeletonBlock.tsx'
import type { DataTableProps } from './DataTable.tsx'

interface ListSkeletonProps extends Pick<DataTableProps<never>, 'rowHeight' | 'cardHeight'> {
  label?: ReactNode
  rows?: number
  /** They come as cards, not only on a phone. */
  areCards?: boolean
}

/** Rows that are on their way, as high as they will be, with a word about what is coming. */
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
        // The bars are all alike.
        <div key={row} className="tv-list-skeleton__row">
          <SkeletonBlock className="tv-list-skeleton__name" />
          <SkeletonBlock className="tv-list-skeleton__end" />
        </div>
      ))}
    </div>
  )
}
