/*
 * Keeps the driver app's record on this device: who rides which bus, which routes are locked and
 * which drivers have an account. One client store holds it under a single key, starts it from a
 * seed and runs stored values through `normalize`. The exported lookups load the record on each
 * call, and a change replaces it with a copy. Its ids for buses, routes and drivers have to match
 * those in the transport data, because the cards join the two by id.
 */
import type { IsoTime } from '../../core/api/wireTypes.ts'
import { createClientDataStore } from '../../core/storage/clientStore.ts'
import type { DriverAppAccount } from '../../data/device/driverAccounts.ts'
import { findDemoTransportStudents } from '../people/studentRoster.ts'

interface DriverAppEnrollment {
  id: string
  studentId: string
  studentName: string
  /** "10-B" */
  studentClass: string
  vehicleId: string
  vehicleNumber: string
  routeId: string
  stopId: string | null
  stopName: string | null
  latitude: number | null
  longitude: number | null
  updatedAt: IsoTime
}

interface RouteLock {
  routeId: string
  locked: boolean
  lockedBy: string | null
  updatedAt: IsoTime
}

/**
 * Data of the driver app on this device. `driverStopsByRoute` is only used by that app, so it is written back
 * unchanged.
 */
interface DriverAppRecord {
  enrollments: DriverAppEnrollment[]
  driverStopsByRoute: Record<string, unknown>
  routeLocksByRoute: Record<string, RouteLock>
  driverAccounts: DriverAppAccount[]
}

const BEGUN = '2026-07-21T10:00:00.000Z'

/**
 * Covers three of the six enrolled students. The ids, names and coordinates repeat those of the
 * stops in `fillTransport.ts`, so a change belongs in both places.
 */
const STOPS: Record<string, [id: string, name: string, latitude: number, longitude: number]> = {
  'STU-1042': ['RST-01', 'Lake Road', 12.9352, 77.6245],
  'STU-1047': ['RST-02', 'Temple Street', 12.9416, 77.6309],
  'STU-1044': ['RST-10', 'Market Square', 12.9279, 77.6171],
}

/**
 * Used directly as a `map` callback, so `index` is the position in the list: 'STU-1042' comes
 * first and gets 'enr-01'.
 */
function enrollment(studentId: string, index: number): DriverAppEnrollment {
  // The student must be in the roster; otherwise there is no first match and the destructuring
  // throws.
  const { name, gradeLabel } = findDemoTransportStudents([studentId])[0]!
  const bus = studentId === 'STU-1044' || studentId === 'STU-1050' ? '02' : '01'
  // A student without an entry, such as 'STU-1043', gets an empty list here, and the defaults turn
  // all four values into null.
  const [stopId = null, stopName = null, latitude = null, longitude = null] = STOPS[studentId] ?? []
  return {
    id: `enr-0${index + 1}`,
    studentId,
    studentName: name,
    studentClass: gradeLabel,
    vehicleId: `VH-${bus}`,
    vehicleNumber: `BUS-${bus}`,
    routeId: `RT-${bus}`,
    stopId,
    stopName,
    latitude,
    longitude,
    updatedAt: BEGUN,
  }
}

/**
 * One number links the account to driver, bus and route: '01' gives 'DR-01', 'VH-01' and 'RT-01'.
 * `findDriverAccount` matches on `adminDriverId`, not on the account's own `id`.
 */
const account = (bus: string, number: number, name: string): DriverAppAccount => ({
  id: `drv-${number}`,
  adminDriverId: `DR-${bus}`,
  employeeId: `DRV-${number}`,
  phoneDigits: `000000${number}`,
  name,
  licenseNumber: `KA-DEMO-${number}`,
  vehicleId: `VH-${bus}`,
  vehicleNumber: `BUS-${bus}`,
  adminRouteId: `RT-${bus}`,
  status: 'active',
  createdAt: BEGUN,
  updatedAt: BEGUN,
})

/**
 * A function rather than a constant, so that the seed and each reset get new objects and share no
 * lists.
 */
const firstRecord = (): DriverAppRecord => ({
  enrollments: ['STU-1042', 'STU-1043', 'STU-1047', 'STU-1049', 'STU-1044', 'STU-1050'].map(enrollment),
  driverStopsByRoute: {},
  routeLocksByRoute: {},
  driverAccounts: [account('01', 1042, 'Demo Driver 1'), account('02', 1043, 'Demo Driver 2')],
})

export const DRIVER_APP_EVENT = 'tavrin-transport-ops-updated'

/** Returns an empty list if the stored value is not a list, because stored data may have any shape. */
export const listOf = <Item>(stored: Item[] | undefined): Item[] => (Array.isArray(stored) ? stored : [])

const store = createClientDataStore<DriverAppRecord>({
  storageKey: 'tavrin.transport.ops.v1',
  eventName: DRIVER_APP_EVENT,
  seed: firstRecord,
  // Fills in missing parts, so that the lookups can call `find` and `filter` without checks. A
  // value that is not a list becomes an empty list, while the two maps are replaced only if they
  // are null or undefined.
  normalize: (stored) => {
    // Reading a field of null would throw, so a missing record is treated as an empty object.
    const record = (stored ?? {}) as Partial<DriverAppRecord>
    return {
      enrollments: listOf(record.enrollments),
      driverStopsByRoute: record.driverStopsByRoute ?? {},
      routeLocksByRoute: record.routeLocksByRoute ?? {},
      driverAccounts: listOf(record.driverAccounts),
    }
  },
})

/** Resets the driver app to two drivers and their students. */
export const resetDriverApp = () => void store.set(firstRecord())

export const findDriverAccount = (driverId: string) =>
  store.load().driverAccounts.find(({ adminDriverId }) => adminDriverId === driverId)

export const enrollmentsForVehicle = (vehicleId: string) =>
  store.load().enrollments.filter((own) => own.vehicleId === vehicleId)

/**
 * Null for `lockedBy` means unlock. The entry is then kept with `locked` false and the time of the
 * change, not deleted.
 */
export function setRouteLock(routeId: string, lockedBy: string | null) {
  const lock = { routeId, locked: lockedBy !== null, lockedBy, updatedAt: new Date().toISOString() }
  // Copies both the record and the map of locks, so the locks of other routes stay and the earlier
  // record is not altered.
  store.mutate((record) => ({ ...record, routeLocksByRoute: { ...record.routeLocksByRoute, [routeId]: lock } }))
}
