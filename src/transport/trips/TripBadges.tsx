import type { TransportTrip } from '../../data/transport/transportTrips.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { isTripDelayed, isTripGpsStale, tripPhaseTone } from './tripStates.ts'

interface TripBadgesProps {
  trip: TransportTrip
  hasEmergency: boolean
  now: number
  /** Set where the phase is already shown as text. */
  hidesPhase?: boolean
}

export function TripBadges({ trip, hasEmergency, now, hidesPhase = false }: TripBadgesProps) {
  return (
    <div className="tv-trip-badges">
      {!hidesPhase && trip.phase && <Badge tone={tripPhaseTone(trip.phase)}>{trip.phase.replace('_', ' ')}</Badge>}
      {isTripDelayed(trip) && <Badge tone="warning">Delayed</Badge>}
      {isTripGpsStale(trip, now) && <Badge tone="danger">GPS stale</Badge>}
      {hasEmergency && (
        <Badge tone="danger" pulse>
          Emergency
        </Badge>
      )}
    </div>
  )
}
