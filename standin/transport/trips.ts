/*
 * Turns stored trips into the answers that clients see. A stored trip holds mostly ids, so
 * `tripAnswer` looks up the names and takes the stops, location and progress from `progressOf`.
 * `tripsOfDay` selects and sorts the trips of one date, and `marksOfDay` calls it to find the
 * boarding marks of the same date.
 */
import type { BoardingMark, TransportTrip, TripParticipants } from '../../src/data/transport/transportTrips.ts'
import type { Api, Call } from '../kit/api.ts'
import { sortedBy } from '../kit/lists.ts'
import { today } from '../kit/time.ts'
import { without } from '../kit/without.ts'
import type { World } from '../world.ts'
import { metresBetween, progressOf } from './drive.ts'
import { stopsOf } from './routes.ts'
import type { Mark, Trip } from './rows.ts'

/**
 * Either sign of an end is enough: a finalized trip is not active, whatever its phase.
 */
export const isActive = ({ finalized, phase }: Pick<Trip, 'finalized' | 'phase'>) => !finalized && phase !== 'completed'

export function tripAnswer(world: World, trip: Trip): TransportTrip {
  // Stops that still wait for approval are included. Only rejected ones and other kinds of stop
  // are left out.
  const usable = stopsOf(world, trip.routeId).filter(
    ({ kind, approvalStatus }) => kind === 'stop' && approvalStatus !== 'rejected',
  )
  const { stops, served, location, minutesToNext } = progressOf(trip, usable)
  // `served` is a count, so it is also the index of the next stop. With stops A, B, C and 2
  // served, the current stop is B and the next is C. With 0 served there is no current stop, and
  // after the last stop there is no next one.
  const [current, next] = [stops[served - 1], stops[served]]
  const school = { name: world.institutes.get(trip.instituteId)!.name }
  const isHomeward = trip.slot === 'evening'
  // The empty string sorts before any time, so without a location the trip keeps its own
  // `updatedAt`.
  const reportedAt = location?.capturedAt ?? ''
  return {
    ...without(trip, 'served', 'latestLocation'),
    updatedAt: reportedAt > trip.updatedAt ? reportedAt : trip.updatedAt,
    vehicleNumber: world.transportVehicles.get(trip.vehicleId)?.vehicleNumber ?? null,
    driverName: world.transportDrivers.get(trip.driverId)?.displayName ?? null,
    routeName: world.transportRoutes.get(trip.routeId)?.name ?? null,
    latestLocation: location,
    pickupStopPlan: isHomeward
      ? [{ ...school, routeOrder: 1 }]
      : stops.map(({ name }, index) => ({ name, routeOrder: index + 1 })),
    dropStopPlan: isHomeward ? stops.toReversed().map(({ name }) => ({ name })) : [school],
    currentStopIndex: served,
    currentStopId: current?.id ?? null,
    currentStopName: current?.name ?? null,
    nextStopName: isHomeward && served === 0 ? school.name : (next?.name ?? null),
    distanceToNextStopM: location && next ? metresBetween(location, next) : null,
    etaToNextStopMinutes: minutesToNext,
  }
}

/** The trips on the date in the query, by default today's. */
export function tripsOfDay(call: Call): TransportTrip[] {
  const tripDate = call.query('trip_date') ?? today()
  const trips = call.world.transportTrips.where({ instituteId: call.institute(), tripDate })
  // Trips that are neither ready nor completed come first, then ready ones, then completed ones.
  // Within a group, trips without a start time lead.
  const rank = ({ phase }: Trip) => (phase === 'completed' ? 2 : phase === 'ready' ? 1 : 0)
  return sortedBy(trips, (trip) => [rank(trip), trip.startedAt ?? '']).map((trip) => tripAnswer(call.world, trip))
}

/** Every student with a seat on the route, whether riding today or not. */
function participantsOf(world: World, { routeId, tripDate, instituteId }: Trip): TripParticipants {
  const exceptions = world.dailyExceptions.where({ instituteId, serviceDate: tripDate })
  const riders = world.transportEnrollments.where({ routeId, status: 'active' }).map(({ studentId }) => {
    const exceptionId = exceptions.find((exception) => exception.studentId === studentId)?.id ?? null
    const studentName = world.students.get(studentId)?.displayName ?? 'Former student'
    return { studentId, studentName, notRidingToday: exceptionId !== null, exceptionId }
  })
  // With 30 seats and 2 exceptions for the date, 28 students are expected on board.
  const notRidingCount = riders.filter(({ notRidingToday }) => notRidingToday).length
  return {
    participants: sortedBy(riders, ({ studentName }) => [studentName]),
    expectedOnboardCount: riders.length - notRidingCount,
    notRidingCount,
  }
}

export function marksOfDay(call: Call): BoardingMark[] {
  // The date of a mark is taken from its trip, so `trip_date` in the query also applies here.
  const tripIds = new Set(tripsOfDay(call).map(({ id }) => id))
  const named = (mark: Mark) => ({
    ...without(mark, 'instituteId'),
    studentName: call.world.students.get(mark.studentId)?.displayName ?? null,
  })
  return call
    .records(call.world.boardingMarks)
    .filter(({ tripId }) => tripIds.has(tripId))
    .map(named)
}

export function trips(api: Api) {
  api.get('/transport/trips', tripsOfDay)
  api.get('/transport/trips/:id', (call) => tripAnswer(call.world, call.record(call.world.transportTrips)))
  api.get('/transport/trips/:id/effective-participants', (call) =>
    participantsOf(call.world, call.record(call.world.transportTrips)),
  )
  api.get('/transport/boarding-marks', marksOfDay)
}
