/*
 * Shows an institute's current totals as a grid of tiles, driven by the list in `OVERVIEW_TILES`.
 * The same grid serves for loading and for loaded data, so the tiles keep their places when the
 * figures arrive. Any other state without a summary is handed to `RecordState` with the texts
 * below.
 */
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAnalyticsSummaryQuery } from '../../data/dashboards/analytics.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { KpiLink } from '../../shell/kit/KpiLink.tsx'
import { RecordState } from '../../shell/kit/RecordState.tsx'
import { useRecord } from '../../shell/kit/useRecord.ts'
import { useOpenPages } from '../home/useOpenPages.ts'
import { OVERVIEW_TILES } from '../overviewTiles.ts'
import { SectionHead } from './SectionHead.tsx'

/**
 * `loading` is also read out by the visually hidden status line, because the tiles themselves
 * carry no loading text.
 */
const STATE_TEXTS = {
  loading: 'Loading analytics summary…',
  needsInstitute: 'Select an institute to load analytics.',
  forbidden: 'Access denied for this institute.',
  error: 'Failed to load analytics summary.',
  empty: 'No figures yet',
}

export function LiveOverview({ instituteId }: { instituteId: Uuid | null }) {
  const record = useRecord(useAnalyticsSummaryQuery(instituteId))
  const { summary } = record
  const isLoading = record.status === 'loading'
  const openPages = useOpenPages()

  return (
    <section className="tv-stack tv-stack--tight">
      <SectionHead title="Live overview" hint="Current institute totals">
        <Badge>View only</Badge>
      </SectionHead>
      {isLoading && (
        <p role="status" className="tv-visually-hidden">
          {STATE_TEXTS.loading}
        </p>
      )}
      {summary || isLoading ? (
        <KpiGrid className="tv-analytics-kpi-grid">
          {OVERVIEW_TILES.map(({ key, to, search, label, icon: Icon }) => {
            // Null marks a tile that is still loading, and a dash one whose figure is missing from
            // the summary. Because of `??`, a total of 0 is shown as 0.
            const tile = { label, icon: <Icon />, value: isLoading ? null : (summary?.[key] ?? '—') }
            // A tile becomes a link only if its page is open to the user. Otherwise the same
            // content is drawn without one.
            return openPages.has(to) ? (
              <KpiLink key={key} to={to} search={search} {...tile} />
            ) : (
              <KpiCard key={key} {...tile} />
            )
          })}
        </KpiGrid>
      ) : (
        <RecordState record={record} texts={STATE_TEXTS} />
      )}
    </section>
  )
}
