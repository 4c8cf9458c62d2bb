import { expect, test } from 'vitest'
import type { ApiClient } from '../../core/api/client.ts'
import { type TransportDriverDto, transportDriverDtosToItems } from './transportDrivers.ts'
import { listTransportEmergencies } from './transportEmergencies.ts'
import type { TransportEnrollmentDto } from './transportEnrollmentRecords.ts'
import { transportEnrollmentDtoToItem } from './transportEnrollments.ts'
import { listTransportReviewQueue } from './transportReviewQueue.ts'
import { type TransportRouteDto, type TransportStopDto, transportRouteDtoToItem } from './transportRoutes.ts'
import {
  type TransportSettingsDto,
  transportSettingsDtoToItem,
  validateNotificationRadius,
} from './transportSettings.ts'
import { listTransportTrips } from './transportTrips.ts'
import { type TransportVehicleDto, transportVehicleDtosToItems } from './transportVehicles.ts'

const between = 'Radius must be between 20 and 5000 meters'

test.each([
  ['', 'Radius is required (20–5000 m)'],
  [null, 'Radius is required (20–5000 m)'],
  ['  ', between],
  ['near', 'Radius must be a number of meters'],
  [12.5, 'Radius must be a whole number of meters'],
  [19, between],
  ['5001', between],
  ['20', 20],
  [' 150 ', 150],
  [5000, 5000],
])('a radius of %j', (value, outcome) => {
  const check = validateNotificationRadius(value)
  expect(check.ok ? check.meters : check.error).toBe(outcome)
})

const stop = (id: string, routeOrder: number, fields: Partial<TransportStopDto> = {}) =>
  ({ id, name: `Stop ${id}`, kind: 'stop', routeOrder, ...fields }) as TransportStopDto
const seat = (studentId: string, pickupStopId: string | null, fields: Partial<TransportEnrollmentDto> = {}) =>
  ({
    studentId,
    pickupStopId,
    dropStopId: null,
    routeId: 'north',
    status: 'active',
    ...fields,
  }) as TransportEnrollmentDto

const route = transportRouteDtoToItem(
  { id: 'north', name: 'North' } as TransportRouteDto,
  [
    stop('c', 3),
    stop('a', 1),
    stop('b', 2),
    stop('park', 0, { kind: 'parking' }),
    stop('old-park', 4, { name: ' bus PARK ' }),
  ],
  [
    seat('asha', 'b'),
    seat('ravi', 'b', { status: undefined }),
    seat('uma', 'b', { status: 'inactive' }),
    seat('dev', 'b', { routeId: 'south' }),
    seat('neha', null, { dropStopId: 'b' }),
  ],
)

test('a route has its stops in order, with who gets on, and without the bus park', () => {
  expect(route.setupStops.map(({ id, studentIds }) => [id, ...studentIds])).toEqual([
    ['a'],
    ['b', 'asha', 'ravi'],
    ['c'],
  ])
})

test.each([
  ['a stop', seat('asha', 'b', { dropStopId: 'a' }), ['North', 'Stop b', 'Stop a']],
  ['no stops', seat('asha', null), ['North', 'Stop not assigned', 'Drop stop not assigned']],
  [
    'a stop that is no longer shown',
    seat('asha', 'park'),
    ['North', 'Assigned stop missing', 'Drop stop not assigned'],
  ],
  [
    'an unknown route',
    seat('asha', 'b', { routeId: '4ac7fd89-51a0' }),
    ['Route · 4ac7fd89', 'Assigned stop missing', 'Drop stop not assigned'],
  ],
])('a seat with %s', (_, enrollment, labels) => {
  const item = transportEnrollmentDtoToItem(enrollment, new Map(), new Map([[route.id, route]]))
  expect([item.routeName, item.pickupStopName, item.dropStopName]).toEqual(labels)
})

test('settings name their days and fill gaps', () => {
  const stored = { workingDays: [1, 3, 9, 1.5], defaultPickupTime: '08:15:00' } as TransportSettingsDto
  expect(transportSettingsDtoToItem(stored)).toMatchObject({
    workingDays: ['Mon', 'Wed'],
    defaultPickupTime: '08:15',
    notificationsEnabled: true,
    schoolLatitude: null,
    schoolNotificationRadiusM: 100,
  })
})

const odd = { id: 'odd' }
const instituteId = '4ac7fd89-51a0-4f0e-9d3c-7b1e2a6c5d40'
const answering = (...rows: object[]) => ({ get: async () => rows }) as unknown as ApiClient
const oddStop = { ...odd, name: null, latitude: null } as unknown as TransportStopDto

test.each([
  [
    'driver',
    () => transportDriverDtosToItems([odd as TransportDriverDto]),
    [{ name: 'Driver', phone: '', licenseNumber: '' }],
  ],
  [
    'bus',
    () => transportVehicleDtosToItems([odd as TransportVehicleDto]),
    [{ vehicleNumber: 'Bus', registrationNumber: '' }],
  ],
  [
    'stop',
    () => transportRouteDtoToItem(odd as TransportRouteDto, [oddStop, stop('a', 1)]).setupStops,
    [{ id: 'a' }, { name: 'Stop', locationLabel: '', latitude: null, longitude: null, routeOrder: 2 }],
  ],
  [
    'trip',
    () => listTransportTrips({ instituteId }, answering(odd)),
    [{ phase: null, pickupStopPlan: [], dropStopPlan: [], timeline: [] }],
  ],
  [
    'call for help',
    () => listTransportEmergencies({ instituteId }, answering(odd)),
    [{ latitude: null, longitude: null, timeline: [] }],
  ],
  [
    'submission',
    () => listTransportReviewQueue({ instituteId }, answering({ kind: null, item: null }, { kind: 'stop', item: odd })),
    [{ item: odd }],
  ],
])('a %s without any fields does not break its list', async (_, read, rows) => {
  expect(await read()).toMatchObject(rows)
})
