/*
 * Checks where `progressOf` puts a bus at given seconds after its start, including the turn at the
 * end of the route.
 */
import { expect, test } from 'vitest'
import { progressOf } from './drive.ts'
import type { Stop, Trip } from './rows.ts'

const start = '2026-06-05T02:00:00.000Z'
const trip = { phase: 'running', isDelayed: false, startedAt: start } as Trip
/**
 * The latitudes 0, 1 and 2 make a position readable as legs driven: after 45 seconds, four of nine
 * reports give 4/9, or 0.444444.
 */
const stops = ['Mill', 'Tower', 'Market'].map((name, index) => ({ name, latitude: index, longitude: 0 }) as Stop)

test.each([
  ['leaves the first stop', 0, 1, 'Tower', 0],
  ['is between two stops', 45, 1, 'Tower', 0.444444],
  ['has passed the second', 95, 2, 'Market', 1],
  ['turns round at the end', 180, 1, 'Tower', 2],
  ['is back at the start', 360, 1, 'Tower', 0],
])('a bus %s', (_, seconds, served, next, latitude) => {
  const progress = progressOf(trip, stops, Date.parse(start) + seconds * 1000)
  expect([progress.served, progress.stops[progress.served]!.name, progress.location!.latitude]).toEqual([
    served,
    next,
    latitude,
  ])
})
