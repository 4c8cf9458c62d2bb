import type { NavigateOptions } from '@tanstack/react-router'
import type { ReactNode } from 'react'

/** To the page of one record. */
export type RecordLink = NavigateOptions & { to: string; params: { id: string } }

interface RowLinkProps {
  to: RecordLink
  children: ReactNode
}

/**
 * The page of its row, for those who open it in a tab of its own: any other click is the row's (see `openable`), which is
 * also the stop of the Tab key. A `Link` would cost as much as the rest of the row.
 */
export function RowLink({ to, children }: RowLinkProps) {
  return (
    <a href={to.to.replace('$id', encodeURIComponent(to.params.id))} tabIndex={-1}>
      {children}
    </a>
  )
}
