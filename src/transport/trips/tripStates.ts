import { searchFor } from '../../core/format/searchText.ts'
import type { TransportEmergency } from '../../data/transport/transportEmergencies.ts'
import type { TransportTrip, TripTimelineEntry } from '../../data/transport/transportTrips.ts'
import type { BadgeTone } from '../../shell/kit/Badge.tsx'
import { freshnessOf } from './gps.ts'

export const TRIP_FILTERS = [
  { value: 'all', label: 'All' },
  { value: 'active', label: 'Active' },
  { value: 'delayed', label: 'Delayed' },
  { value: 'completed', label: 'Completed' },
  { value: 'gps_stale', label: 'GPS stale' },
  { value: 'emergency', label: 'Emergency' },
] as const

const TRIP_PHASE_TONES: Record<string, BadgeTone> = {
  starting: 'warning',
  running: 'warning',
  boarding: 'warning',
  dropping: 'warning',
  completed: 'success',
}
export const tripPhaseTone = (phase: string): BadgeTone => TRIP_PHASE_TONES[phase] ?? 'neutral'

const isTripCompleted = ({ finalized, phase }: Pick<TransportTrip, 'finalized' | 'phase'>) =>
  finalized || phase === 'completed'

export const isTripActive = (trip: Pick<TransportTrip, 'finalized' | 'phase'>) => !isTripCompleted(trip)

/** True if the trip was ever delayed, even if it has arrived since. */
export const isTripDelayed = ({ isDelayed, timeline }: Pick<TransportTrip, 'isDelayed' | 'timeline'>) =>
  isDelayed || (timeline ?? []).some(({ kind }) => kind === 'TRIP_DELAYED')

/** How many pickup stops the bus has passed. */
export const stopsServed = ({ pickupStopPlan, currentStopIndex }: TransportTrip) =>
  Math.min(Math.max(currentStopIndex, 0), pickupStopPlan.length)

export const isTripGpsStale = (trip: TransportTrip, now: number) =>
  isTripActive(trip) && ['stale', 'offline'].includes(freshnessOf(trip, now))

export const isOpenEmergency = ({ status }: Pick<TransportEmergency, 'status'>) =>
  status === 'active' || status === 'acknowledged'

/** The open emergency of this trip or its bus. Two unknown buses do not count as the same one. */
export const openEmergencyOf = (
  { id, vehicleId }: Pick<TransportTrip, 'id' | 'vehicleId'>,
  emergencies: readonly TransportEmergency[],
) =>
  emergencies.find(
    (emergency) =>
      isOpenEmergency(emergency) &&
      (emergency.tripId === id || (vehicleId != null && emergency.vehicleId === vehicleId)),
  )

export function filterTrips(
  trips: readonly TransportTrip[],
  filter: string,
  emergencies: readonly TransportEmergency[],
  now: number,
): TransportTrip[] {
  const belongs = (trip: TransportTrip) => {
    switch (filter) {
      case 'active':
        return isTripActive(trip)
      case 'delayed':
        return isTripActive(trip) && isTripDelayed(trip)
      case 'completed':
        return isTripCompleted(trip)
      case 'gps_stale':
        return isTripGpsStale(trip, now)
      case 'emergency':
        return openEmergencyOf(trip, emergencies) !== undefined
      default:
        return true
    }
  }
  return trips.filter(belongs)
}

export function searchTrips(trips: readonly TransportTrip[], typed: string): TransportTrip[] {
  const isFound = searchFor(typed)
  return trips.filter(({ vehicleNumber, driverName, routeName, phase }) =>
    isFound([[vehicleNumber, driverName, routeName, phase].filter(Boolean).join(' ')]),
  )
}

/** Earliest first. Entries without a valid time come last, in their original order. */
export function sortTripTimeline(timeline: readonly TripTimelineEntry[] | null | undefined): TripTimelineEntry[] {
  const timeOf = ({ at }: TripTimelineEntry) => {
    const time = Date.parse(at)
    return Number.isNaN(time) ? Number.MAX_VALUE : time
  }
  return (timeline ?? []).toSorted((a, b) => timeOf(a) - timeOf(b))
}
