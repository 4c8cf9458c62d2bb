import type { NavigateOptions } from '@tanstack/react-router'
import type { ReactNode } from 'react'

/** A link to the page of one record. */
export type RecordLink = NavigateOptions & { to: string; params: { id: string } }

interface RowLinkProps {
  to: RecordLink
  children: ReactNode
}

/**
 * Link to the page of a row, so that it can be opened in a new tab. The row itself handles any other click and is the
 * stop of the Tab key (see `openable`). A router `Link` would cost as much to render as the rest of the row.
 */
export function RowLink({ to, children }: RowLinkProps) {
  return (
    <a href={to.to.replace('$id', encodeURIComponent(to.params.id))} tabIndex={-1}>
      {children}
    </a>
  )
}
