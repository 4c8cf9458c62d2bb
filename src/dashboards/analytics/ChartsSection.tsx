/*
 * Shows one institute's chart series for a chosen range of months, or whatever stands in for it.
 * The parent owns the range: the control reports a choice through `onRange`, and the new `range`
 * comes back as a prop and goes into the query. A series that is present takes precedence over the
 * status, so the two early returns apply only when there is nothing to draw.
 */
import { ChartColumn } from 'lucide-react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { type AnalyticsRange, useAnalyticsSeriesQuery } from '../../data/dashboards/analytics.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { SegmentedControl } from '../../shell/kit/fields/SegmentedControl.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { SkeletonBlock } from '../../shell/kit/SkeletonBlock.tsx'
import { useRecord } from '../../shell/kit/useRecord.ts'
import { Charts } from './Charts.tsx'
import { HeadlineFigures } from './HeadlineFigures.tsx'
import { SectionHead } from './SectionHead.tsx'

/**
 * `as const` keeps the values as the literals 'term' and 'year'. Plain strings would be too wide
 * for `onRange`, which takes an `AnalyticsRange`.
 */
const RANGES = [
  { value: 'term', label: 'Last 4 months' },
  { value: 'year', label: 'Last 12 months' },
] as const

interface ChartsSectionProps {
  instituteId: Uuid | null
  range: AnalyticsRange
  onRange: (range: AnalyticsRange) => void
}

export function ChartsSection({ instituteId, range, onRange }: ChartsSectionProps) {
  const institute = useInstituteContext()
  // Kept beside the record because `refetch` and `isPlaceholderData` are read from the query
  // itself.
  const query = useAnalyticsSeriesQuery(instituteId, range)
  const record = useRecord(query)
  const { series } = record

  // Must come before the next check, which would otherwise turn a missing institute into the
  // "Charts unavailable" card.
  if (!series && record.status === 'needs_institute') return null
  // Every remaining status except loading ends here, but only 'error' offers the button. With no
  // institute id there is no series to ask for again, so the button reloads the institute context
  // instead.
  if (!series && record.status !== 'loading') {
    return (
      <Card>
        <EmptyState
          icon={<ChartColumn />}
          title="Charts unavailable"
          hint={record.errorMessage || 'Failed to load analytics series. Demo charts are not shown.'}
          action={
            record.status === 'error' && (
              <Button type="button" onClick={() => void (instituteId ? query.refetch() : institute.reload())}>
                Try again
              </Button>
            )
          }
        />
      </Card>
    )
  }

  // From here there is either a series or a load in progress. The range control is drawn in both
  // cases, so the user can switch while waiting.
  return (
    <section className="tv-stack tv-stack--tight">
      <SectionHead
        title="Charts & trends"
        hint={series ? `Live institute facts · ${series.fromMonth} → ${series.toMonth}` : 'Loading chart series…'}
      >
        <SegmentedControl label="Months" value={range} onChange={onRange} options={RANGES} />
      </SectionHead>
      {series ? (
        <div
          className={query.isPlaceholderData ? 'tv-analytics-trends tv-analytics-trends--old' : 'tv-analytics-trends'}
        >
          <HeadlineFigures series={series} />
          <Charts series={series} />
        </div>
      ) : (
        <div className="tv-analytics-trends">
          <KpiGrid>
            <SkeletonBlock className="tv-page-skeleton__kpi" />
            <SkeletonBlock className="tv-page-skeleton__kpi" />
            <SkeletonBlock className="tv-page-skeleton__kpi" />
            <SkeletonBlock className="tv-page-skeleton__kpi" />
          </KpiGrid>
          <ChartsSkeleton />
        </div>
      )}
    </section>
  )
}

/**
 * Holds four places, the first two with the wide and narrow classes that chart cards can take, so
 * the layout resembles the finished charts.
 */
function ChartsSkeleton() {
  return (
    <div className="tv-analytics-charts">
      <SkeletonBlock className="tv-analytics-charts__skeleton tv-analytics-charts__wide" />
      <SkeletonBlock className="tv-analytics-charts__skeleton tv-analytics-charts__narrow" />
      <SkeletonBlock className="tv-analytics-charts__skeleton" />
      <SkeletonBlock className="tv-analytics-charts__skeleton" />
    </div>
  )
}
