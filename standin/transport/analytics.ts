/*
 * Answers a single request with the transport totals of one institute, counted anew each time.
 * Trips and boarding marks come from `tripsOfDay` and `marksOfDay`, while vehicles, drivers,
 * routes, enrollments and emergencies are counted whatever their day. The figures for buses and
 * drivers on the road start from the trips that `isActive` accepts.
 */
import type { TransportAnalyticsSnapshot } from '../../src/data/transport/transportAnalytics.ts'
import type { Api } from '../kit/api.ts'
import { today } from '../kit/time.ts'
import { isActive, marksOfDay, tripsOfDay } from './trips.ts'

const FRESH_MS = 2 * 60_000
/**
 * Counts distinct values, so a bus with two active trips counts once: `['a', 'b', 'a']` gives 2.
 */
const count = <T>(values: T[]) => new Set(values).size

/** The totals for transport. They are calculated from the same records as the lists, so that both agree. */
export function transportAnalytics(api: Api) {
  api.get('/transport/analytics', (call): Required<TransportAnalyticsSnapshot> => {
    const ofHere = { instituteId: call.institute() }
    const { world } = call
    const trips = tripsOfDay(call)
    const active = trips.filter(isActive)
    const riders = world.transportEnrollments.where({ ...ofHere, status: 'active' })
    const routes = world.transportRoutes.where(ofHere)
    // `toISOString` writes UTC in a fixed format, so comparing the text compares the times. An
    // active trip without a position counts as stale too.
    const freshSince = new Date(Date.now() - FRESH_MS).toISOString()
    return {
      tripDate: call.query('trip_date') ?? today(),
      activeBuses: count(active.map(({ vehicleId }) => vehicleId)),
      totalVehicles: world.transportVehicles.where(ofHere).length,
      activeDrivers: count(active.map(({ driverId }) => driverId)),
      totalDrivers: world.transportDrivers.where(ofHere).length,
      studentsUsingTransport: count(riders.map(({ studentId }) => studentId)),
      activeEnrollments: riders.length,
      activeTrips: active.length,
      delayedTrips: active.filter(({ isDelayed }) => isDelayed).length,
      openEmergencies: world.transportEmergencies.where(ofHere).filter(({ status }) => status !== 'resolved').length,
      busesWithStaleGps: active.filter(({ latestLocation }) => (latestLocation?.capturedAt ?? '') < freshSince).length,
      configuredRoutes: routes.filter(({ configStatus }) => configStatus !== 'not_configured').length,
      totalRoutes: routes.length,
      tripsToday: trips.length,
      boardedToday: marksOfDay(call).filter(({ boardingStatus }) => boardingStatus === 'boarded').length,
    }
  })
}
