import type { ReactNode } from 'react'

interface CellLinesProps {
  children: ReactNode
  /** Values on the lines below the first. Empty texts are left out. */
  more: readonly string[]
}

/** Shows related values in one cell, so that the table fits a small window. */
export function CellLines({ children, more }: CellLinesProps) {
  return (
    <div className="tv-cell-lines">
      <div className="tv-truncate">{children}</div>
      {more.filter(Boolean).map((line) => (
        <div key={line} className="tv-truncate tv-muted tv-text-tiny tv-cell-lines__more" title={line}>
          {line}
        </div>
      ))}
    </div>
  )
}
