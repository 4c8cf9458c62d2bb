/*
 * Checks routeRows with three small routes, covering the exact filters and the free-text search.
 */
import { expect, test } from 'vitest'
import type { TransportRouteItem } from '../../data/transport/transportRoutes.ts'
import type { Fleet } from '../snapshot.ts'
import { ROUTE_FILTERS, type RouteFilters, routeRows } from './routeRows.ts'

/**
 * North and South share a driver, North and West share a status. The case with both filters
 * therefore yields North alone just if the two are combined.
 */
const routes = [
  {
    id: 'north',
    name: 'North',
    driverId: 'ravi',
    vehicleId: 'bus',
    configStatus: 'locked',
    setupStops: [{ name: 'Park Gate', locationLabel: null, studentIds: ['asha'] }],
  },
  { id: 'south', name: 'South', driverId: 'ravi', vehicleId: null, configStatus: 'configured', setupStops: [] },
  { id: 'west', name: 'West', driverId: null, vehicleId: null, configStatus: 'locked', setupStops: [] },
] as unknown as TransportRouteItem[]
const snapshot = {
  vehicles: [{ id: 'bus', vehicleNumber: 'BUS-04', registrationNumber: 'KA-01-TV-0004' }],
  drivers: [{ id: 'ravi', name: 'Ravi' }],
  routes,
} as Fleet

// The search cases cover texts from different places: a stop's name, a student and a vehicle
// number. The space before "gate" and the lower-case "bus-04" must not prevent a match.
test.each<[string, Partial<RouteFilters>, string[]]>([
  ['no filter', {}, ['north', 'south', 'west']],
  ['a driver and a status', { driver: 'ravi', status: 'locked' }, ['north']],
  ['the name of a stop', { q: ' gate' }, ['north']],
  ['who gets on', { q: 'asha' }, ['north']],
  ['a bus', { q: 'bus-04' }, ['north']],
])('routes by %s', (_, filters, found) => {
  // The stop holds the id "asha", and this map turns it into the name that is searched.
  const rows = routeRows(routes, snapshot, new Map([['asha', 'Asha Rao']]), { ...ROUTE_FILTERS, ...filters })
  expect(rows.map(({ id }) => id)).toEqual(found)
})
