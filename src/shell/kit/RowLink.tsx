import { type NavigateOptions, useNavigate } from '@tanstack/react-router'
import type { ReactNode } from 'react'

/** To the page of one record. */
export type RecordLink = NavigateOptions & { to: string; params: { id: string } }

interface RowLinkProps {
  to: RecordLink
  children: ReactNode
}

/**
 * Leads to the page of its row, for those who open it in a tab of its own. The row itself is the stop of the Tab key.
 * A `Link` would cost as much as the rest of the row.
 */
export function RowLink({ to, children }: RowLinkProps) {
  const navigate = useNavigate()
  return (
    <a
      href={to.to.replace('$id', encodeURIComponent(to.params.id))}
      tabIndex={-1}
      onClick={(event) => {
        if (event.ctrlKey || event.metaKey || event.shiftKey || event.altKey) return
        event.preventDefault()
        void navigate(to)
      }}
    >
      {children}
    </a>
  )
}
