/*
 * Checks riderRows against three riders on two routes that share a name, one case for each kind of
 * filter.
 */
import { expect, test } from 'vitest'
import type { TransportEnrollmentItem } from '../../data/transport/transportEnrollments.ts'
import type { TransportRouteItem } from '../../data/transport/transportRoutes.ts'
import { RIDER_FILTERS, type RiderFilters, riderRows } from './riderRows.ts'

/**
 * Holds just the fields these cases need, hence the cast. Names of routes and drop stops are left
 * undefined, so the search has to cope with missing texts.
 */
const rider = (studentName: string, routeId: string, classLabel: string, sectionLabel: string) =>
  ({
    studentName,
    routeId,
    classLabel,
    sectionLabel,
    pickupStopName: `${studentName}'s Gate`,
  }) as TransportEnrollmentItem

// Two routes can have the same name.
const routes = [
  { id: 'north', name: 'North', vehicleId: 'bus' },
  { id: 'north-2', name: 'North', vehicleId: 'van' },
] as TransportRouteItem[]
const riders = [
  rider('Asha', 'north', 'Class 10', 'A'),
  rider('Dev', 'north-2', '10', 'Section  A'),
  rider('Uma', 'north', 'Grade 1', 'B'),
]

// Each case gives a title, the filters that differ from the defaults, and the students expected,
// in their original order. For the class case, "Class 10" and "10" must count as equal, while
// "Grade 1" must not match "10".
test.each<[string, Partial<RiderFilters>, string[]]>([
  ['a route', { route: 'north' }, ['Asha', 'Uma']],
  ['a bus', { bus: 'van' }, ['Dev']],
  ['a bus without a route', { bus: 'spare' }, ['Asha', 'Dev', 'Uma']],
  ['a class, however it is written', { class: '10', section: 'A' }, ['Asha', 'Dev']],
  ['a stop', { q: "uma's gate" }, ['Uma']],
])('who rides, by %s', (_, filters, found) => {
  const rows = riderRows(riders, routes, { ...RIDER_FILTERS, ...filters })
  expect(rows.map(({ studentName }) => studentName)).toEqual(found)
})
