/*
 * Lists and edits the routes and stops that drivers submitted, and deletes stops. Routes, stops
 * and enrollments refer to each other by id, so a change to one record may need a matching change
 * in another. The value readers for coordinates and radius are shared with the transport settings,
 * and `stopsOf` also gives trips their stop order.
 */
import type { Api } from '../kit/api.ts'
import { decimal, idOf, nullable, oneOf, text, whole } from '../kit/body.ts'
import { sortedBy } from '../kit/lists.ts'
import { notFound } from '../kit/refusal.ts'
import { now } from '../kit/time.ts'
import type { World } from '../world.ts'
import { answer, type Route } from './rows.ts'

export const latitude = decimal({ min: -90, max: 90 })
export const longitude = decimal({ min: -180, max: 180 })
export const radius = whole({ min: 20, max: 5000 })

/** The stops of a route, in driving order. */
export const stopsOf = (world: World, routeId: string) =>
  sortedBy(world.transportStops.where({ routeId }), ({ routeOrder }) => [routeOrder])

/** Returns the changed lock fields of a route: who locked it and when, or null for both when it is unlocked. */
function lockOf(route: Route, configStatus: Route['configStatus'], person: string): Partial<Route> {
  if (configStatus !== 'locked') return { lockedByUserId: null, lockedAt: null }
  // Locking a locked route again changes nothing, so the first person and time are kept.
  return route.configStatus === 'locked' ? {} : { lockedByUserId: person, lockedAt: now() }
}

/** The API cannot create routes and stops, because drivers create them in the driver app. */
export function routes(api: Api) {
  api.get('/transport/routes', (call) => call.records(call.world.transportRoutes).map(answer))

  api.patch('/transport/routes/:id', (call) => {
    const { transportRoutes, transportVehicles } = call.world
    const route = call.record(transportRoutes)
    const change = call.change(
      {
        name: text({ max: 100 }),
        status: oneOf('active', 'inactive'),
        configStatus: oneOf('configured', 'locked'),
        vehicleId: nullable(idOf('transportVehicles')),
        driverId: nullable(idOf('transportDrivers')),
      },
      route.instituteId,
    )
    // A request without `configStatus` leaves the lock fields as they are.
    const lock = change.configStatus ? lockOf(route, change.configStatus, call.caller.displayName) : {}
    // A new bus also changes the route's driver.
    const crew = change.vehicleId ? { driverId: transportVehicles.get(change.vehicleId)!.assignedDriverId } : {}
    // Later spreads win, so a `driverId` in the request beats the driver of the new vehicle.
    // Setting `vehicleId` to null leaves `crew` empty and keeps the current driver.
    return answer(transportRoutes.change(route.id, { ...lock, ...crew, ...change }))
  })

  api.get('/transport/stops', (call) => {
    const routeId = call.queryId('route_id')
    const route = call.world.transportRoutes.get(routeId)
    if (!route) throw notFound('This route')
    // The query names only a route, so the institute to enter comes from the route found.
    call.enter(route.instituteId)
    return stopsOf(call.world, routeId).map(answer)
  })

  api.patch('/transport/stops/:id', (call) => {
    const stop = call.record(call.world.transportStops)
    const change = call.change({
      name: text({ max: 100 }),
      locationLabel: text({ min: 0, max: 300 }),
      latitude,
      longitude,
      notificationRadiusM: nullable(radius),
      routeOrder: whole({ min: 1 }),
    })
    return answer(call.world.transportStops.change(stop.id, change))
  })

  api.delete('/transport/stops/:id', (call) => {
    const { transportStops, transportEnrollments } = call.world
    const stop = call.recordToDelete(transportStops)
    if (!stop) return
    transportStops.delete(stop.id)
    // Enrollments would otherwise keep the id of a deleted stop. A rider who uses the stop for
    // both pickup and drop is changed twice, once for each field.
    for (const side of ['pickupStopId', 'dropStopId'] as const)
      for (const { id } of transportEnrollments.where({ [side]: stop.id }))
        transportEnrollments.change(id, { [side]: null })
  })
}
