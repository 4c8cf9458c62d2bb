import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { ChartsSection } from './analytics/ChartsSection.tsx'
import { LiveOverview } from './analytics/LiveOverview.tsx'
import './analytics/analytics.css'

export const component = institutePage({ range: 'year' }, function AnalyticsPage({ instituteId, filters, setFilters }) {
  return (
    <AppShell
      eyebrow="Insights"
      title="Institute analytics"
      subtitle="Live institute counts and durable chart series — view only."
    >
      <LiveOverview instituteId={instituteId} />
      <ChartsSection
        instituteId={instituteId}
        range={filters.range === 'term' ? 'term' : 'year'}
        onRange={(range) => setFilters({ range })}
      />
    </AppShell>
  )
})
