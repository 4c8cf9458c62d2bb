import { Link } from '@tanstack/react-router'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { PendingStopsCard } from '../../data/transport/PendingStopsCard.tsx'
import { useTransportAnalyticsOpsQuery } from '../../data/transport/transportAnalytics.ts'
import { type TransportEmergency, useTransportEmergenciesQuery } from '../../data/transport/transportEmergencies.ts'
import { type TransportTrip, useTransportTripsQuery } from '../../data/transport/transportTrips.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'
import { ButtonLink } from '../../shell/kit/ButtonLink.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { KpiLink } from '../../shell/kit/KpiLink.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { useToday } from '../../shell/useClock.ts'
import { isUpToDate, LiveNotice } from '../LiveNotice.tsx'
import { toRecord, toView } from '../toView.ts'
import { TripBadges } from '../trips/TripBadges.tsx'
import { isTripActive, openEmergencyOf } from '../trips/tripStates.ts'
import { useLiveRows } from '../useLiveRows.ts'
import { useNow } from '../useNow.ts'
import { operationsFigures } from './figures.ts'
import { useFleetCounts } from './useFleetCounts.ts'
import '../transport.css'
import './operations.css'

export const component = institutePage({}, function DashboardView({ instituteId }) {
  const today = useToday()
  const list = useLiveRows(useTransportTripsQuery(instituteId, today))
  if (instituteId) return <Operations instituteId={instituteId} today={today} />
  return (
    <Card>
      <ListPanel
        list={list}
        things="transport"
        texts={{ needsInstitute: 'Select an institute to load live transport metrics.' }}
      />
    </Card>
  )
})

function Operations({ instituteId, today }: { instituteId: Uuid; today: DateKey }) {
  const now = useNow()
  const analytics = useTransportAnalyticsOpsQuery(instituteId, today)
  const trips = useTransportTripsQuery(instituteId, today)
  const emergencies = useTransportEmergenciesQuery(instituteId)
  const queries = [analytics, trips, emergencies]
  const counts = useFleetCounts(instituteId, !analytics.isPending && analytics.data?.totalRoutes === undefined)
  const figures = operationsFigures(
    {
      analytics: analytics.data,
      isOutdated: analytics.error !== null,
      trips: trips.data,
      emergencies: emergencies.data,
      ...counts,
    },
    now,
  )
  const isReady = !analytics.isPending || Boolean(trips.data?.length)
  const hint = isUpToDate(queries, now)
    ? `Live for ${today} · realtime updates without full reload`
    : `${today} · not up to date`

  return (
    <PageStack>
      <LiveNotice queries={queries} now={now} />
      <Card>
        <CardHeader
          title="Operations command center"
          hint={isReady ? hint : 'Loading live transport metrics…'}
          action={
            <>
              <ButtonLink {...toView('trips')} size="sm" variant="outline">
                Monitor trips
              </ButtonLink>
              <ButtonLink {...toView('emergencies')} size="sm" variant="outline">
                Emergencies
              </ButtonLink>
            </>
          }
        />
        <CardBody>
          <KpiGrid cols={5} className="tv-operations-figures">
            {figures.map(({ label, value, link, icon: Icon, ...figure }) => (
              <KpiLink
                key={label}
                {...link}
                label={label}
                icon={<Icon />}
                value={value}
                className={value && 'tone' in figure ? `tv-operations-figure--${figure.tone}` : ''}
              />
            ))}
          </KpiGrid>
        </CardBody>
      </Card>
      <PendingStopsCard instituteId={instituteId} />
      <ActiveTrips trips={trips.data} emergencies={emergencies.data ?? []} now={now} />
    </PageStack>
  )
}

const SHOWN_TRIPS = 4

interface ActiveTripsProps {
  trips: readonly TransportTrip[] | undefined
  emergencies: readonly TransportEmergency[]
  now: number
}

function ActiveTrips({ trips, emergencies, now }: ActiveTripsProps) {
  const shown = trips?.filter(isTripActive).slice(0, SHOWN_TRIPS) ?? []
  return (
    <Card>
      <CardHeader
        title="Active now"
        hint="Tap Monitor trips for filters, search, and bus detail"
        action={<Badge tone={shown.length > 0 ? 'warning' : 'neutral'}>{trips ? shown.length : '…'} showing</Badge>}
      />
      {trips && shown.length === 0 && (
        <CardBody className="tv-text-small tv-muted">
          No active trips right now. Drivers start trips from the Transport app.
        </CardBody>
      )}
      <ul>
        {shown.map((trip) => (
          <li key={trip.id}>
            <Link {...toRecord('trips', trip.id)} className="tv-active-trip">
              <span className="tv-strong">
                {trip.vehicleNumber || 'Bus'} · {trip.routeName || 'Route'}
              </span>
              <span className="tv-text-small tv-muted">
                {[trip.driverName || '—', trip.phase, trip.currentStopName].filter(Boolean).join(' · ')}
              </span>
              <TripBadges
                hidesPhase
                trip={trip}
                hasEmergency={openEmergencyOf(trip, emergencies) !== undefined}
                now={now}
              />
            </Link>
          </li>
        ))}
      </ul>
      <CardBody className="tv-row">
        <ButtonLink {...toView('trips')} size="sm">
          Open live monitor
        </ButtonLink>
        <ButtonLink {...toView('vehicles')} size="sm">
          Fleet setup
        </ButtonLink>
        <ButtonLink {...toView('attendance')} size="sm">
          Attendance
        </ButtonLink>
      </CardBody>
    </Card>
  )
}
