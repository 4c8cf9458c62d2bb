/*
 * Turns routes into table rows and builds the filter menu for them. A route stores just the ids of
 * its driver, vehicle and students. routeRows therefore compares ids for the menu filters first,
 * then looks up the names, and finally searches the texts. The menu offers the same ids as values,
 * with "all" to switch a filter off.
 */
import type { Uuid } from '../../core/api/wireTypes.ts'
import { searchFor } from '../../core/format/searchText.ts'
import type { TransportEnrollmentItem } from '../../data/transport/transportEnrollments.ts'
import type { TransportRouteItem } from '../../data/transport/transportRoutes.ts'
import { type FilterGroup, listFilters } from '../../shell/kit/filters/filterGroups.ts'
import { ROUTE_STATUSES } from '../RouteStatusBadge.tsx'
import {
  driverNameOf,
  type Fleet,
  type TransportSnapshot,
  type VehicleName,
  vehicleLabel,
  vehicleNameOf,
} from '../snapshot.ts'

/** The default filters, named as in the page's URL. */
export const ROUTE_FILTERS = { q: '', route: 'all', driver: 'all', vehicle: 'all', status: 'all' }
export type RouteFilters = typeof ROUTE_FILTERS

/**
 * A route with its driver and vehicle looked up, so that the table cells need no access to the
 * fleet.
 */
export type RouteRow = TransportRouteItem & { driver: string; vehicle: VehicleName }

/**
 * If a student has several enrollments, they share one entry, and the name from the last one is
 * kept.
 */
export const riderNames = (riders: readonly TransportEnrollmentItem[]): ReadonlyMap<Uuid, string> =>
  new Map(riders.map(({ studentId, studentName }) => [studentId, studentName]))

/** The routes that match the filters. The search also matches their stops and the students who get on there. */
export function routeRows(
  routes: readonly TransportRouteItem[],
  fleet: Fleet,
  names: ReadonlyMap<Uuid, string>,
  filters: RouteFilters,
): RouteRow[] {
  const isFound = searchFor(filters.q)
  // A null value, such as a route without a driver, passes just when the filter is "all", because
  // a filter is always a string.
  const isChosen = (filter: string, value: string | null) => filter === 'all' || filter === value
  // The exact filters run before the lookup, which spares it for routes that are already out. The
  // search has to run after it, because it needs the names of driver and vehicle.
  return routes
    .filter(
      ({ id, driverId, vehicleId, configStatus }) =>
        isChosen(filters.route, id) &&
        isChosen(filters.driver, driverId) &&
        isChosen(filters.vehicle, vehicleId) &&
        isChosen(filters.status, configStatus),
    )
    .map((route) => ({
      ...route,
      driver: driverNameOf(fleet, route.driverId),
      vehicle: vehicleNameOf(fleet, route.vehicleId),
    }))
    .filter(({ name, driver, vehicle, setupStops }) =>
      isFound([
        name,
        driver,
        vehicleLabel(vehicle),
        ...setupStops.flatMap((stop) => [
          stop.name,
          stop.locationLabel,
          ...stop.studentIds.map((studentId) => names.get(studentId)),
        ]),
      ]),
    )
}

export function routeFilterGroups(
  { routes, drivers, vehicles }: TransportSnapshot,
  filters: RouteFilters,
  setFilters: (changes: Partial<RouteFilters>) => void,
): FilterGroup[] {
  const list = listFilters(filters, setFilters)
  // Works for routes and drivers, which have a name. Vehicles have a number instead, so they are
  // mapped separately below.
  const named = (rows: readonly { id: Uuid; name: string }[]) =>
    rows.map(({ id, name }) => ({ value: id, label: name }))
  const buses = vehicles.map(({ id, vehicleNumber }) => ({ value: id, label: vehicleNumber }))
  return [
    list('route', 'Route', 'All routes', named(routes)),
    list('driver', 'Driver', 'All drivers', named(drivers)),
    list('vehicle', 'Vehicle', 'All vehicles', buses),
    list('status', 'Status', 'All statuses', ROUTE_STATUSES),
  ]
}
