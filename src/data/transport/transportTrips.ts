import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import type { IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { adminQueryHook } from '../../core/query/useAdminQuery.ts'
import { liveTransportQuery, type OfDay, transportPath } from './transportQueries.ts'

/** How old the last known position of a bus is. */
export type GpsFreshness = 'live' | 'recent' | 'stale' | 'offline'

export interface TripTimelineEntry {
  id: Uuid
  at: IsoTime
  label: string
  note: string | null
  /** "TRIP_DELAYED" marks a delay. */
  kind?: string
}

export interface TransportTrip {
  id: Uuid
  instituteId: Uuid
  tripDate: DateKey
  /** "morning", "evening"; shown unchanged. */
  slot: string
  /** Null if the driver app has not reported it. */
  phase: null | 'ready' | 'starting' | 'running' | 'boarding' | 'dropping' | 'completed'
  finalized: boolean
  isDelayed: boolean
  startedAt: IsoTime | null
  /** Updated with every change, including a new position. */
  updatedAt: IsoTime
  vehicleId: Uuid
  vehicleNumber: string | null
  driverId: Uuid
  driverName: string | null
  routeId: Uuid
  routeName: string | null
  /** If missing, the freshness is judged by the age of the last position. */
  gpsFreshness?: GpsFreshness
  latestLocation: { latitude: number; longitude: number; capturedAt: IsoTime } | null
  pickupStopPlan: { name: string; routeOrder: number }[]
  dropStopPlan: { name: string }[]
  /** How many pick-up stops have been served. */
  currentStopIndex: number
  currentStopId: Uuid | null
  currentStopName: string | null
  nextStopName: string | null
  distanceToNextStopM: number | null
  etaToNextStopMinutes: number | null
  /** Oldest first. */
  timeline: TripTimelineEntry[]
}

/** The students expected on a trip. */
export interface TripParticipants {
  participants: {
    studentId: Uuid
    studentName: string
    notRidingToday: boolean
    /** The daily exception that removes the student from the trip. */
    exceptionId: Uuid | null
  }[]
  expectedOnboardCount: number
  notRidingCount: number
}

/** When and where a student got on and off, as marked by the driver. */
export interface BoardingMark {
  id: Uuid
  tripId: Uuid
  studentId: Uuid
  studentName: string | null
  stopName: string | null
  /** "boarded", "not_boarded"; other values are shown unchanged. */
  boardingStatus: string
  /** "dropped", "not_dropped"; other values are shown unchanged. */
  droppingStatus: string
  boardedAt: IsoTime | null
  droppedAt: IsoTime | null
  updatedAt: IsoTime
}

/** Fills in missing fields, so that an incomplete trip can be shown too. */
const completeTrip = (trip: TransportTrip): TransportTrip => ({
  ...trip,
  tripDate: trip.tripDate ?? '',
  phase: trip.phase ?? null,
  pickupStopPlan: trip.pickupStopPlan ?? [],
  dropStopPlan: trip.dropStopPlan ?? [],
  currentStopIndex: trip.currentStopIndex ?? 0,
  timeline: trip.timeline ?? [],
})

export async function listTransportTrips({ instituteId, tripDate }: OfDay, client = getAdminApiClient()) {
  const path = transportPath('trips', instituteId, { trip_date: tripDate?.trim() })
  return (await client.get<TransportTrip[]>(path)).map(completeTrip)
}

async function getTransportTrip(tripId: Uuid, client = getAdminApiClient()) {
  return completeTrip(await client.get<TransportTrip>(`/api/v1/transport/trips/${requireUuid(tripId, 'trip id')}`))
}

async function getTripEffectiveParticipants(tripId: Uuid, client = getAdminApiClient()) {
  const id = requireUuid(tripId, 'trip id')
  const riders = await client.get<TripParticipants>(`/api/v1/transport/trips/${id}/effective-participants`)
  return { ...riders, participants: riders.participants ?? [] }
}

async function listTransportBoardingMarks({ instituteId, tripDate }: OfDay, client = getAdminApiClient()) {
  const path = transportPath('boarding-marks', instituteId, { trip_date: tripDate?.trim() })
  return (await client.get<BoardingMark[]>(path)).map((mark) => ({
    ...mark,
    boardingStatus: mark.boardingStatus ?? 'pending',
    droppingStatus: mark.droppingStatus ?? 'pending',
  }))
}

export const transportTripsQuery = (instituteId: Uuid | null, tripDate: DateKey, enabled = true) =>
  liveTransportQuery(
    instituteId,
    `trips:${tripDate}`,
    (id) => listTransportTrips({ instituteId: id, tripDate }),
    enabled,
  )

export const transportBoardingMarksQuery = (instituteId: Uuid | null, tripDate: DateKey, enabled = true) =>
  liveTransportQuery(
    instituteId,
    `boarding:${tripDate}`,
    (id) => listTransportBoardingMarks({ instituteId: id, tripDate }),
    enabled,
  )

/** A single trip, refetched more often while it is open. */
export const transportTripQuery = (instituteId: Uuid | null, tripId: Uuid) => ({
  ...liveTransportQuery(instituteId, `trip:${tripId}`, () => getTransportTrip(tripId)),
  staleTime: 10_000,
})

export const tripParticipantsQuery = (instituteId: Uuid | null, tripId: Uuid) => ({
  ...liveTransportQuery(instituteId, `trip-participants:${tripId}`, () => getTripEffectiveParticipants(tripId)),
  staleTime: 15_000,
})

export const useTransportTripsQuery = adminQueryHook(transportTripsQuery)
export const useTransportBoardingMarksQuery = adminQueryHook(transportBoardingMarksQuery)
