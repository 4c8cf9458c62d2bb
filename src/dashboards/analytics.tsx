import { MODULE_LABELS } from '../core/pageLabels.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { ModuleHero } from '../shell/frame/ModuleHero.tsx'
import { ChartsSection } from './analytics/ChartsSection.tsx'
import { LiveOverview } from './analytics/LiveOverview.tsx'
import './analytics/analytics.css'

/** Nothing is written here. */
export const component = institutePage({ range: 'year' }, function AnalyticsPage({ instituteId, filters, setFilters }) {
  return (
    <AppShell title={MODULE_LABELS.analytics}>
      <ModuleHero
        eyebrow="Insights"
        title="Institute analytics"
        subtitle="Live institute counts and durable chart series — view only."
      />
      <LiveOverview instituteId={instituteId} />
      <ChartsSection
        instituteId={instituteId}
        range={filters.range === 'term' ? 'term' : 'year'}
        onRange={(range) => setFilters({ range })}
      />
    </AppShell>
  )
})
