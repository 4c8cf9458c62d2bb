/*
 * Fills this device with a small sample fleet that replaces what was there. Small builders turn a
 * two-digit number into linked ids, so that '01' names a bus, its driver and its route alike. The
 * driver app's record and the transport data are written one after the other, and they describe
 * the same buses, routes and six students.
 */
import type { TransportDriverItem } from '../../data/transport/transportDrivers.ts'
import type { TransportRouteItem, TransportStopItem } from '../../data/transport/transportRoutes.ts'
import type { TransportVehicleItem } from '../../data/transport/transportVehicles.ts'
import { resetDriverApp } from './driverAppRecord.ts'
import { DEFAULT_SETTINGS, type LocalStop, setLocalTransport } from './transportStore.ts'

const BEGUN = '2026-07-21T10:00:00.000Z'

/**
 * Without a driver the bus is in maintenance. `driver && …` leaves null as it is and turns '01'
 * into 'DR-01'.
 */
const vehicle = (number: string, driver: string | null): TransportVehicleItem => ({
  id: `VH-${number}`,
  vehicleNumber: `BUS-${number}`,
  registrationNumber: `KA-01-TV-00${number}`,
  capacity: 40,
  status: driver ? 'active' : 'maintenance',
  assignedDriverId: driver && `DR-${driver}`,
  notes: '',
})

/**
 * `Number` drops the leading zero, so '01' becomes 'Demo Driver 1', the name that the app account
 * carries too. The bus given here must in turn name this driver, since the link is stored on both
 * sides.
 */
const driver = (number: string, bus: string | null): TransportDriverItem => ({
  id: `DR-${number}`,
  name: `Demo Driver ${Number(number)}`,
  phone: `00000010${number}`,
  licenseNumber: `KA-DEMO-10${number}`,
  licenseExpiry: '2030-03-31',
  assignedVehicleId: bus && `VH-${bus}`,
  hasAppPin: false,
  photoAssetPath: null,
  status: 'active',
  notes: '',
})

/**
 * `satisfies` checks the shape but keeps the inferred type, so `placeOf` sees the coordinates as
 * plain numbers.
 */
const stop = (id: string, name: string, latitude: number, longitude: number, students: string[]) =>
  ({
    id,
    name,
    locationLabel: name,
    latitude,
    longitude,
    timestampCreated: BEGUN,
    createdByName: '—',
    studentIds: students,
    routeOrder: 0,
    notificationRadiusM: 100,
    approvalStatus: 'approved',
  }) satisfies TransportStopItem

/**
 * Assumes that the bus and the driver have the same number as the route. `RoutesCard` counts
 * `setupStops` and takes the riders from their `studentIds`.
 */
const route = (number: string, name: string, setupStops: TransportStopItem[]): TransportRouteItem => ({
  id: `RT-${number}`,
  name,
  vehicleId: `VH-${number}`,
  driverId: `DR-${number}`,
  stopIds: [],
  status: 'active',
  configStatus: 'configured',
  setupStops,
  lockedBy: null,
  lockedAt: null,
  setupFinishedAt: BEGUN,
})

/**
 * These students and the two of `MARKET` are the six enrolled in the driver app's first record, on
 * the same buses.
 */
const LAKE = [
  stop('RST-01', 'Lake Road', 12.9352, 77.6245, ['STU-1042', 'STU-1043']),
  stop('RST-02', 'Temple Street', 12.9416, 77.6309, ['STU-1047', 'STU-1049']),
]
const MARKET = [stop('RST-10', 'Market Square', 12.9279, 77.6171, ['STU-1044', 'STU-1050'])]

/**
 * Reduces a route's stop to a place: the coordinates get shorter names, and the students are left
 * out.
 */
const placeOf = ({ id, name, locationLabel, latitude, longitude }: ReturnType<typeof stop>): LocalStop => ({
  id,
  name,
  locationLabel,
  lat: latitude,
  lng: longitude,
  notificationRadiusM: 100,
})

/** Three buses, two of them with a driver and a route. */
export function fillTransport() {
  // Both stores have to be replaced together. Otherwise enrolments, locks and accounts could point
  // at buses and routes that are no longer there.
  resetDriverApp()
  setLocalTransport({
    vehicles: [vehicle('01', '01'), vehicle('02', '02'), vehicle('03', null)],
    drivers: [driver('01', '01'), driver('02', '02'), driver('03', null)],
    routes: [route('01', 'Lake side', LAKE), route('02', 'Market', MARKET)],
    stops: [...LAKE, ...MARKET].map(placeOf),
    assignments: [],
    settings: DEFAULT_SETTINGS,
  })
}
