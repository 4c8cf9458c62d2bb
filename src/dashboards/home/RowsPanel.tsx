import { Link, type LinkProps } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import type { QueryOutcome } from '../../core/query/result.ts'
import { httpStatusOf } from '../../data/loading.ts'
import type { BadgeTone } from '../../shell/kit/Badge.tsx'
import { HomePanel } from './HomePanel.tsx'

const SHOWN = 6

interface HomeRow {
  id: string
  title: string
  detail: string
  /** Link of the row, if it differs from the panel's. */
  link?: LinkProps
}

interface RowsPanelProps<Result> {
  title: string
  query: QueryOutcome<Result> & { isPending: boolean; refetch: () => unknown }
  rowsOf: (result: Result) => HomeRow[]
  link: LinkProps
  /** Defaults to the number of rows. */
  badge?: ReactNode
  badgeTone?: BadgeTone
  hint?: ReactNode
  /** Message when there are no rows. Without it, the panel is hidden. */
  empty?: string
}

/** Shows the first rows of a query that belongs to another page. */
export function RowsPanel<Result>(props: RowsPanelProps<Result>) {
  const { title, query, rowsOf, link, badge, badgeTone, hint, empty } = props
  const { data, error, isPending, refetch } = query
  const rows = data === undefined ? [] : rowsOf(data)
  const hasFailed = data === undefined && error !== null
  if (httpStatusOf(error) === 403 || (!empty && !hasFailed && rows.length === 0)) return null
  return (
    <HomePanel
      title={title}
      badge={badge ?? rows.length}
      badgeTone={badgeTone}
      hint={hint}
      link={{ ...link, label: 'Open' }}
      isLoading={isPending}
      failure={hasFailed && error.message}
      onRetry={refetch}
      empty={rows.length === 0 && empty}
    >
      <ul className="tv-home-rows">
        {rows.slice(0, SHOWN).map((row) => (
          <li key={row.id}>
            <Link {...(row.link ?? link)} className="tv-home-row">
              <span className="tv-home-row__title">{row.title}</span>
              <span className="tv-home-row__detail">{row.detail}</span>
            </Link>
          </li>
        ))}
      </ul>
    </HomePanel>
  )
}
