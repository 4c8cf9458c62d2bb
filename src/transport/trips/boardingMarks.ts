import type { Uuid } from '../../core/api/wireTypes.ts'
import { sentenceCase } from '../../core/format/words.ts'
import { byId } from '../../data/byId.ts'
import type { BoardingMark, TransportTrip } from '../../data/transport/transportTrips.ts'

type NamedTrip = Pick<TransportTrip, 'id' | 'slot' | 'vehicleNumber' | 'routeName'>

/** "Morning · BUS-04 · North", or part of the id if the trip is not in the day's list. */
export function tripLabel(tripId: Uuid, trip: NamedTrip | undefined): string {
  if (!trip) return `Trip ${tripId.slice(0, 8)}`
  return [sentenceCase(trip.slot ?? ''), trip.vehicleNumber, trip.routeName].filter(Boolean).join(' · ')
}

export interface MarkRow extends BoardingMark {
  name: string
  stop: string
  trip: string
}

/** The marks of one trip, or of all, newest first. */
export function boardingMarkRows(marks: readonly BoardingMark[], trips: readonly NamedTrip[], tripId: Uuid): MarkRow[] {
  const tripsById = byId(trips)
  return marks
    .filter((mark) => tripId === 'all' || mark.tripId === tripId)
    .toSorted((a, b) => (a.updatedAt < b.updatedAt ? 1 : a.updatedAt > b.updatedAt ? -1 : 0))
    .map((mark) => ({
      ...mark,
      name: mark.studentName || mark.studentId,
      stop: mark.stopName || 'Stop',
      trip: tripLabel(mark.tripId, tripsById.get(mark.tripId)),
    }))
}
