import { MODULE_LABELS } from '../../core/pages/pageLabels.ts'
import { useTransportAnalyticsOpsQuery } from '../../data/transport/transportAnalytics.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { KpiLink } from '../../shell/kit/KpiLink.tsx'
import { PageSkeleton } from '../../shell/kit/PageSkeleton.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { RecordState } from '../../shell/kit/RecordState.tsx'
import { useRecord } from '../../shell/kit/useRecord.ts'
import { PageLink } from '../../shell/links/PageLink.tsx'
import { useToday } from '../../shell/useClock.ts'
import { LiveNotice } from '../LiveNotice.tsx'
import { toView } from '../toView.ts'
import { useNow } from '../useNow.ts'

const TEXTS = {
  loading: 'Loading analytics…',
  empty: 'No analytics available.',
  needsInstitute: 'Select an institute to load transport analytics.',
  forbidden: 'You do not have access to transport analytics for this institute.',
  error: 'Failed to load analytics',
}

export const component = institutePage({}, function AnalyticsView({ instituteId }) {
  const today = useToday()
  const now = useNow()
  const query = useTransportAnalyticsOpsQuery(instituteId, today)
  const { figures, ...record } = useRecord({
    ...query,
    data: query.data && { status: 'ready' as const, errorMessage: null, figures: query.data },
  })
  if (!figures) return <RecordState record={record} texts={TEXTS} skeleton={<PageSkeleton label={TEXTS.loading} />} />

  return (
    <PageStack>
      <LiveNotice queries={[query]} now={now} />
      <div>
        <Badge tone="info">Analytics · {figures.tripDate}</Badge>
      </div>
      <KpiGrid>
        <KpiLink {...toView('trips')} label="Active buses" value={figures.activeBuses ?? 0} />
        <KpiLink {...toView('vehicles')} label="Total buses" value={figures.totalVehicles} />
        <KpiLink {...toView('trips')} label="Active drivers" value={figures.activeDrivers ?? 0} />
        <KpiLink {...toView('drivers')} label="Total drivers" value={figures.totalDrivers} />
        <KpiLink
          {...toView('students')}
          label="Students using transport"
          value={figures.studentsUsingTransport ?? figures.activeEnrollments}
        />
        <KpiLink {...toView('trips', { trips: 'active' })} label="Active trips" value={figures.activeTrips} />
        <KpiLink {...toView('trips', { trips: 'delayed' })} label="Delayed trips" value={figures.delayedTrips ?? 0} />
        <KpiLink {...toView('emergencies')} label="Open SOS" value={figures.openEmergencies} />
        <KpiLink
          {...toView('trips', { trips: 'gps_stale' })}
          label="Buses with stale GPS"
          value={figures.busesWithStaleGps ?? 0}
        />
        <KpiLink {...toView('routes')} label="Configured routes" value={figures.configuredRoutes} />
        <KpiLink {...toView('trips')} label="Trips today" value={figures.tripsToday} />
        <KpiLink {...toView('attendance')} label="Boarded today" value={figures.boardedToday} />
      </KpiGrid>
      <Card>
        <CardHeader title={`${MODULE_LABELS.transport} snapshot`} hint="Live vehicles overview" />
        <CardBody className="tv-text-small tv-muted">
          Showing route configuration, enrollments, trips, and emergencies for {figures.tripDate}. CSV exports live in{' '}
          <PageLink to="/reports">Reports</PageLink>.
        </CardBody>
      </Card>
    </PageStack>
  )
})
