/*
 * Shows the institute's main counts as a grid of linked tiles. The tiles are narrowed twice, first
 * to pages the user may open and then to the keys that have a footer entry here. One summary query
 * fills all the values, while a separate query for academic years only affects the footers.
 */
import type { ReactNode } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { resultOfQuery } from '../../core/query/result.ts'
import { useAcademicYearsListQuery } from '../../data/academics/academicYears.ts'
import { type AnalyticsSummary, useAnalyticsSummaryQuery } from '../../data/dashboards/analytics.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { KpiLink } from '../../shell/kit/KpiLink.tsx'
import { OVERVIEW_TILES } from '../overviewTiles.ts'
import { CountUpNumber } from './CountUpNumber.tsx'
import { useOpenPages } from './useOpenPages.ts'

export function InstituteOverviewPanel({ instituteId }: { instituteId: Uuid }) {
  const openPages = useOpenPages()
  const open = OVERVIEW_TILES.filter(({ to }) => openPages.has(to))
  // The second argument is false when the user can open none of the tiles' pages, as there would
  // be nothing to show the summary in.
  const query = useAnalyticsSummaryQuery(instituteId, open.length > 0)
  const { status, errorMessage } = resultOfQuery(query)
  const summary = query.data?.summary
  const years = useAcademicYearsListQuery(instituteId)
  // Undefined until the years load, which leaves the footers blank rather than claiming an active
  // year too early.
  const hasYear = years.data?.items.some(({ status: state }) => state === 'active')
  // The footer line is always rendered, so that nothing moves when these texts load.
  const context: Partial<Record<keyof AnalyticsSummary, ReactNode>> = {
    students: hasYear && 'Active this year',
    teachers: hasYear && 'Active this year',
    parents: Boolean(summary?.parents) && 'Connected',
    pendingLeave: null,
  }
  // `in` tests for the key, not its value. That is why `pendingLeave` is listed with `null`: it
  // keeps its tile with a blank footer, and deleting the entry would remove the tile.
  const tiles = open.filter(({ key }) => key in context)
  // This return must stay below the hooks, which React needs in the same order on each render.
  if (tiles.length === 0 || status === 'forbidden') return null

  return (
    <section aria-label="Institute Overview" aria-busy={status === 'loading'}>
      {status === 'error' && (
        <p role="alert" className="tv-home-failure">
          {errorMessage?.trim() || 'Could not load overview counts.'}
          <Button type="button" size="sm" onClick={() => void query.refetch()}>
            Try again
          </Button>
        </p>
      )}
      <KpiGrid>
        {tiles.map(({ key, icon: Icon, ...tile }) => (
          <KpiLink
            key={key}
            {...tile}
            icon={<Icon />}
            footer={context[key] || '\u00a0'}
            value={<Count name={`${instituteId} ${key}`} value={summary?.[key]} />}
          />
        ))}
      </KpiGrid>
    </section>
  )
}

/** `value` is undefined while loading, and null when the service could not count. */
function Count({ name, value }: { name: string; value: AnalyticsSummary['pendingLeave'] | undefined }) {
  // The type check lets a real 0 show as a count; a truthiness test would turn it into a dash.
  return typeof value === 'number' ? <CountUpNumber name={name} value={value} /> : <span className="tv-muted">—</span>
}
