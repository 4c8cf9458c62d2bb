import { memo } from 'react'
import { shortMoment } from '../../core/format/dateFormat.ts'
import type { TransportTrip } from '../../data/transport/transportTrips.ts'
import { ButtonLink } from '../../shell/kit/ButtonLink.tsx'
import { ProgressBar } from '../../shell/kit/ProgressBar.tsx'
import { etaText, formatClockTime, formatDistance } from '../formats.ts'
import { Timeline } from '../Timeline.tsx'
import { toRecord } from '../toView.ts'
import { gpsFreshnessText, positionText } from './gps.ts'
import { TripBadges } from './TripBadges.tsx'
import { sortTripTimeline, stopsServed } from './tripStates.ts'

const SHOWN_ENTRIES = 4

interface TripCardProps {
  trip: TransportTrip
  hasEmergency: boolean
  now: number
}

/** Memoized, because every new bus position refetches all trips of the day. */
export const TripCard = memo(function TripCard({ trip, hasEmergency, now }: TripCardProps) {
  const { vehicleNumber, driverName, routeName, latestLocation, pickupStopPlan } = trip
  const title = `${routeName || 'Route'} · ${vehicleNumber || 'Bus'}`
  const freshness = gpsFreshnessText(latestLocation?.capturedAt, now)
  const position = positionText(trip, now)
  const latest = sortTripTimeline(trip.timeline).slice(-SHOWN_ENTRIES)
  return (
    <li className={`tv-record-card tv-trip-card ${hasEmergency ? 'tv-trip-card--emergency' : ''}`}>
      <div className="tv-row tv-row--between tv-row--nowrap tv-row--top">
        <div className="tv-grow">
          <h2 className="tv-trip-card__title">{title}</h2>
          <p className="tv-text-tiny tv-muted">
            Driver: {driverName || '—'} · Started {shortMoment(trip.startedAt)}
          </p>
        </div>
        {/* This link covers the whole card. */}
        <ButtonLink
          {...toRecord('trips', trip.id, true)}
          size="sm"
          variant="outline"
          className="tv-covers"
          aria-label={`Open ${title}`}
        >
          Open
        </ButtonLink>
      </div>
      <TripBadges trip={trip} hasEmergency={hasEmergency} now={now} />
      {pickupStopPlan.length > 1 && (
        <ProgressBar label="Stops served" value={stopsServed(trip)} max={pickupStopPlan.length} />
      )}
      <p className="tv-text-small">
        Current: <strong>{trip.currentStopName || '—'}</strong> · Next: <strong>{trip.nextStopName || '—'}</strong> ·{' '}
        {formatDistance(trip.distanceToNextStopM)} · {etaText(trip.etaToNextStopMinutes) ?? 'ETA —'}
      </p>
      <p className="tv-text-small tv-muted">
        GPS: {position && <span className="tv-mono">{position} · </span>}
        {freshness}
      </p>
      {latest.length > 0 && <Timeline entries={latest} formatTime={formatClockTime} />}
    </li>
  )
})
