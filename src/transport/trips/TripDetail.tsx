import { useEffect } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { wordLabel } from '../../core/format/words.ts'
import { useAdminQuery } from '../../core/query/useAdminQuery.ts'
import type { TransportEmergency } from '../../data/transport/transportEmergencies.ts'
import {
  type TransportTrip,
  transportTripQuery,
  tripParticipantsQuery,
  useTransportBoardingMarksQuery,
} from '../../data/transport/transportTrips.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { FactList } from '../../shell/kit/FactList.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { BackToList } from '../../shell/links/BackToList.tsx'
import { etaText, formatClockTime, formatDistance } from '../formats.ts'
import { LiveNotice } from '../LiveNotice.tsx'
import { Timeline } from '../Timeline.tsx'
import { toView } from '../toView.ts'
import { DeactivateCard } from './DeactivateCard.tsx'
import { freshnessOf, gpsFreshnessText, positionText } from './gps.ts'
import { StopPlan } from './StopPlan.tsx'
import { TripBadges } from './TripBadges.tsx'
import { TripEmergency } from './TripEmergency.tsx'
import { TripStudents } from './TripStudents.tsx'
import { openEmergencyOf, sortTripTimeline } from './tripStates.ts'

interface TripDetailProps {
  instituteId: Uuid | null
  /** The trip as in the list of the day's trips. The details loaded here may be newer. */
  trip: TransportTrip
  emergencies: readonly TransportEmergency[]
  now: number
}

/** Shows one trip, and lets the office correct what is wrong today. Drivers start and end trips. */
export function TripDetail({ instituteId, trip: listed, emergencies, now }: TripDetailProps) {
  const tripQuery = useAdminQuery(transportTripQuery(instituteId, listed.id))
  const participantsQuery = useAdminQuery(tripParticipantsQuery(instituteId, listed.id))
  const marksQuery = useTransportBoardingMarksQuery(instituteId, listed.tripDate)
  const { refetch: readTrip } = tripQuery
  const { refetch: readParticipants } = participantsQuery
  useEffect(() => {
    // Do not restart a running request. On a slow connection, each new position of the bus would restart the request
    // before it finishes.
    void readTrip({ cancelRefetch: false })
    void readParticipants({ cancelRefetch: false })
  }, [readTrip, readParticipants, listed.updatedAt])

  // Use the trip from the day's list or the one loaded here, whichever is newer.
  const read = tripQuery.data
  const trip = read && read.updatedAt >= listed.updatedAt ? read : listed
  const emergency = openEmergencyOf(trip, emergencies)
  const freshness = gpsFreshnessText(trip.latestLocation?.capturedAt, now)
  const timeline = sortTripTimeline(trip.timeline)

  return (
    <PageStack>
      <div className="tv-row">
        <BackToList {...toView('trips')}>Close</BackToList>
        <TripBadges trip={trip} hasEmergency={emergency !== undefined} now={now} />
      </div>
      <LiveNotice queries={[tripQuery, participantsQuery, marksQuery]} now={now} />
      {emergency && <TripEmergency key={emergency.id} emergency={emergency} mayWrite={instituteId !== null} />}
      <Card>
        <CardHeader
          title={`${trip.vehicleNumber || 'Bus'} · ${trip.routeName || 'Route'}`}
          hint="Live trip detail · observer / correction only"
        />
        <CardBody>
          <FactList
            isShort
            facts={[
              ['Driver', trip.driverName],
              ['Vehicle', trip.vehicleNumber],
              ['Route', trip.routeName],
              ['Trip phase', wordLabel(trip.phase)],
              ['Current stop', trip.currentStopName],
              ['Next stop', trip.nextStopName],
              ['Distance', formatDistance(trip.distanceToNextStopM)],
              ['ETA', etaText(trip.etaToNextStopMinutes)],
              ['Live GPS', positionText(trip, now) ?? freshness],
              ['GPS freshness', freshnessOf(trip, now).toUpperCase()],
              ['Emergency', emergency ? `${emergency.emergencyType} · ${emergency.status}` : 'None'],
              ['Slot / date', `${wordLabel(trip.slot)} · ${trip.tripDate}`],
            ]}
          />
        </CardBody>
      </Card>
      <div className="tv-split tv-trip-parts">
        <TripStudents
          instituteId={instituteId}
          trip={trip}
          riders={participantsQuery.data}
          isLoading={participantsQuery.isPending}
          marks={marksQuery.data ?? []}
        />
        <PageStack>
          <StopPlan trip={trip} />
          <Card>
            <CardHeader title="Timeline" hint="Real event timestamps only" />
            <CardBody>
              {timeline.length > 0 ? (
                <Timeline entries={timeline} formatTime={formatClockTime} />
              ) : (
                <p className="tv-text-small tv-muted">No timeline events yet for this trip.</p>
              )}
            </CardBody>
          </Card>
        </PageStack>
      </div>
      {instituteId && <DeactivateCard trip={trip} />}
    </PageStack>
  )
}
