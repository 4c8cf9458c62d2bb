import { expect, test } from 'vitest'
import type { TransportEmergency } from '../../data/transport/transportEmergencies.ts'
import type { TransportTrip } from '../../data/transport/transportTrips.ts'
import { gpsFreshnessText, positionText } from './gps.ts'
import { filterTrips, searchTrips, sortTripTimeline } from './tripStates.ts'

const now = Date.parse('2026-06-05T02:30:00.000Z')
const secondsAgo = (seconds: number) => new Date(now - seconds * 1000).toISOString()

test.each([
  [-20, 'Live'],
  [-30, 'Location unavailable'],
  [14.4, 'Live'],
  [15, 'Updated 15s ago'],
  [45, 'Updated 45s ago'],
  [45.001, 'Location last updated 1 min ago'],
  [570, 'Location last updated 10 min ago'],
  [600, 'Location last updated 10 min ago'],
  [600.001, 'Location unavailable'],
])('a position of %s seconds ago', (seconds, text) => {
  expect(gpsFreshnessText(secondsAgo(seconds), now)).toBe(text)
})

const at = (seconds: number) => ({ latitude: 18.6, longitude: 74.05, capturedAt: secondsAgo(seconds) })

test.each([
  ['a recent position', { latestLocation: at(120) }, '18.60000, 74.05000'],
  ['an old one', { latestLocation: at(121) }, null],
  [
    "an old one that the service's clock calls live",
    { gpsFreshness: 'live' as const, latestLocation: at(900) },
    '18.60000, 74.05000',
  ],
  ['none', { latestLocation: null }, null],
])('where a bus with %s is', (_, trip, text) => {
  expect(positionText(trip, now)).toBe(text)
})

const trip = (id: string, fields: Partial<TransportTrip>) =>
  ({
    id,
    vehicleId: `bus of ${id}`,
    phase: 'running',
    finalized: false,
    latestLocation: at(5),
    timeline: [],
    ...fields,
  }) as TransportTrip
const delay = { id: 'late', at: secondsAgo(600), label: 'Delayed', note: null, kind: 'TRIP_DELAYED' }

const TRIPS = [
  trip('driving', { vehicleNumber: 'BUS 12', routeName: 'North' }),
  trip('late', { timeline: [delay], driverName: 'Ravi' }),
  trip('late and over', { timeline: [delay], phase: 'completed', latestLocation: null }),
  trip('closed', { finalized: true, latestLocation: null }),
  trip('silent', { latestLocation: null, vehicleId: undefined }),
]
const EMERGENCIES = [
  { status: 'resolved', tripId: 'driving', vehicleId: null },
  { status: 'acknowledged', tripId: 'another', vehicleId: 'bus of late' },
  { status: 'active', tripId: null, vehicleId: null },
] as TransportEmergency[]

test.each([
  ['all', ['driving', 'late', 'late and over', 'closed', 'silent']],
  ['active', ['driving', 'late', 'silent']],
  ['delayed', ['late']],
  ['completed', ['late and over', 'closed']],
  ['gps_stale', ['silent']],
  ['emergency', ['late']],
])('the filter "%s"', (filter, ids) => {
  expect(filterTrips(TRIPS, filter, EMERGENCIES, now).map(({ id }) => id)).toEqual(ids)
})

test.each([
  ['bus 1', ['driving']],
  [' RAVI ', ['late']],
  ['completed', ['late and over']],
  ['  ', TRIPS.map(({ id }) => id)],
])('a search for "%s"', (typed, ids) => {
  expect(searchTrips(TRIPS, typed).map(({ id }) => id)).toEqual(ids)
})

test('a timeline starts with the earliest entry and ends with those without a valid time', () => {
  const entry = (id: string, time: string) => ({ id, at: time, label: id, note: null })
  const entries = [
    entry('odd', 'soon'),
    entry('late', secondsAgo(1)),
    entry('early', secondsAgo(60)),
    entry('odder', ''),
  ]
  expect(sortTripTimeline(entries).map(({ id }) => id)).toEqual(['early', 'late', 'odd', 'odder'])
  expect(sortTripTimeline(undefined)).toEqual([])
})
