import { expect, test } from 'vitest'
import type { TransportAnalyticsSnapshot } from '../../data/transport/transportAnalytics.ts'
import type { TransportTrip } from '../../data/transport/transportTrips.ts'
import { type OperationsData, operationsFigures } from './figures.ts'

const driving = (vehicleId: string) =>
  ({
    vehicleId,
    driverId: vehicleId,
    phase: 'running',
    finalized: false,
    latestLocation: null,
    timeline: [],
  }) as unknown as TransportTrip
const trips = [driving('a'), driving('a'), driving('b')]
const analytics = { activeTrips: 0, openEmergencies: 0, totalVehicles: 6 } as TransportAnalyticsSnapshot
const emergencies = [{ status: 'active' }, { status: 'resolved' }] as const

const NAMES = ['Active buses', 'Active trips', 'Emergencies', 'Total buses']

test.each<[string, OperationsData, (number | undefined)[]]>([
  ['nothing has arrived', {}, [undefined, undefined, undefined, undefined]],
  ['the service has counted', { analytics, trips, emergencies }, [2, 0, 0, 6]],
  ['it could not count again', { analytics, isOutdated: true, trips, emergencies }, [2, 3, 1, 6]],
  ['it never counted', { trips, emergencies, fleet: { vehicles: [1, 2], drivers: [], routes: [] } }, [2, 3, 1, 2]],
  ['nobody knows the emergencies', { trips }, [2, 3, undefined, undefined]],
])('the figures when %s', (_, data, values) => {
  const figures = new Map<string, number | undefined>(
    operationsFigures(data, 0).map(({ label, value }) => [label, value]),
  )
  expect(NAMES.map((name) => figures.get(name))).toEqual(values)
})
