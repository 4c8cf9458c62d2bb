/*
 * Stores the transport data of one tenant on the device and keeps buses, drivers and routes
 * consistent with each other. The changing functions take the caller's current snapshot, build a
 * new one and replace the whole stored value, so an outdated snapshot would undo later changes.
 * Edits of buses and drivers go through `pair`, which aligns both sides of an assignment, and then
 * `save`, which also refreshes driver app accounts. Locking or unlocking a route additionally
 * writes to the driver app's record and adds a notice for the driver.
 */
import { createClientDataStore } from '../../core/storage/clientStore.ts'
import { getTenantScope } from '../../core/tenant/scope.ts'
import { removeDriverAccount, setDriverAccountStatus, syncDriverAppAccount } from '../../data/device/driverAccounts.ts'
import type { TransportDriverItem } from '../../data/transport/transportDrivers.ts'
import type { TransportRouteItem } from '../../data/transport/transportRoutes.ts'
import type { TransportSettings } from '../../data/transport/transportSettings.ts'
import type { TransportVehicleItem } from '../../data/transport/transportVehicles.ts'
import { routeForVehicle, type TransportSnapshot } from '../../transport/snapshot.ts'
import { DRIVER_APP_EVENT, findDriverAccount, listOf, setRouteLock } from './driverAppRecord.ts'
import { addTransportNotice } from './noticeFeed.ts'

/** A place where buses may stop. */
export interface LocalStop {
  id: string
  name: string
  locationLabel: string
  lat: number | null
  lng: number | null
  notificationRadiusM: number
}

/**
 * Either stop may be null. Deleting a stop drops the whole row if it is the pickup or the drop
 * stop.
 */
interface StopAssignment {
  id: string
  pickupStopId: string | null
  dropStopId: string | null
}

/** The institute's transport data as stored on this device. */
export interface LocalTransport extends TransportSnapshot {
  stops: LocalStop[]
  assignments: StopAssignment[]
  settings: TransportSettings
}

/**
 * Lies beneath the stored settings when they are loaded, so a field that is absent there gets its
 * value from here. A stored null still wins.
 */
export const DEFAULT_SETTINGS: TransportSettings = {
  defaultNotificationRadiusM: 100,
  defaultPickupBufferMins: 5,
  workingDays: ['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'],
  notificationsEnabled: true,
  rememberEnabled: true,
  defaultPickupTime: '07:30',
  schoolLocationLabel: null,
  schoolLatitude: null,
  schoolLongitude: null,
  schoolNotificationRadiusM: 100,
}

/** Numbers the stops in their order, and derives the status and lock from the other fields. */
function normalizeRoute(route: TransportRouteItem): TransportRouteItem {
  // Renumber from the array order. If the second of three stops is gone, the one numbered 3
  // becomes 2.
  const setupStops = (route.setupStops ?? []).map((stop, index) => ({ ...stop, routeOrder: index + 1 }))
  const hasStops = setupStops.length > 0
  // Either sign is enough for a lock, so unlocking has to reset both lockedBy and configStatus.
  const isLocked = Boolean(route.lockedBy) || route.configStatus === 'locked'
  // Setup stops take precedence over stored stopIds, which are kept only when there are no setup
  // stops. A route that is locked without a name gets 'Admin' as its locker.
  return {
    ...route,
    setupStops,
    driverId: route.driverId ?? null,
    stopIds: hasStops ? setupStops.map(({ id }) => id) : (route.stopIds ?? []),
    configStatus: isLocked ? 'locked' : hasStops ? 'configured' : 'not_configured',
    lockedBy: isLocked ? (route.lockedBy ?? 'Admin') : null,
    lockedAt: isLocked ? (route.lockedAt ?? null) : null,
    setupFinishedAt: route.setupFinishedAt ?? null,
  }
}

const store = createClientDataStore<LocalTransport>({
  // A function, so that the tenant scope is read when the store asks for its key and not fixed
  // when this module loads.
  storageKey: () => `tavrin.admin.transport.v2.${getTenantScope()}`,
  eventName: 'tavrin-admin-transport-changed',
  externalEvents: [DRIVER_APP_EVENT],
  // normalizeTransport may be used above its definition because function declarations are hoisted.
  seed: () => normalizeTransport({}),
  normalize: (stored) => normalizeTransport((stored ?? {}) as Partial<LocalTransport>),
})

/**
 * Builds the result from named fields, so unknown top-level fields are dropped. A pickup time of '
 * 08:00 ' becomes '08:00', and a blank one falls back to '07:30'.
 */
function normalizeTransport({ settings, ...stored }: Partial<LocalTransport>): LocalTransport {
  return {
    vehicles: listOf(stored.vehicles),
    drivers: listOf(stored.drivers),
    routes: listOf(stored.routes).map(normalizeRoute),
    stops: listOf(stored.stops),
    assignments: listOf(stored.assignments),
    settings: { ...DEFAULT_SETTINGS, ...settings, defaultPickupTime: settings?.defaultPickupTime?.trim() || '07:30' },
  }
}

export const useLocalTransport = store.useSnapshot
export const setLocalTransport = store.set
/**
 * Buses alone decide this: data with stops or drivers but no bus still counts as empty.
 */
export const isTransportEmpty = () => store.load().vehicles.length === 0

type Row = { id: string }

/**
 * The time in base 36 plus up to four random characters, which keep ids made in the same
 * millisecond apart. slice(2, 6) skips the leading "0." of the random number.
 */
const newId = (prefix: 'VH' | 'DR' | 'ST' | 'RT') =>
  `${prefix}-${Date.now().toString(36)}-${Math.random().toString(36).slice(2, 6)}`

/**
 * A known id is replaced at its position and a new one goes to the end. The row is swapped as a
 * whole, not merged, so callers must pass complete rows.
 */
const upsert = <Item extends Row>(rows: readonly Item[], row: Item): Item[] =>
  rows.some(({ id }) => id === row.id) ? rows.map((other) => (other.id === row.id ? row : other)) : [...rows, row]

const without = <Item extends Row>(rows: readonly Item[], id: string) => rows.filter((row) => row.id !== id)

/** Assigns the driver and the bus to each other, and removes earlier assignments of both. */
function pair(transport: LocalTransport, vehicleId: string | null, driverId: string | null): LocalTransport {
  // With VH-01 held by DR-01, pairing VH-02 and DR-01 clears VH-01, gives VH-02 to DR-01 and frees
  // the driver who had VH-02. If one id is null, the other side just loses its partner.
  const vehicles = transport.vehicles.map((vehicle) => {
    if (vehicle.id === vehicleId) return { ...vehicle, assignedDriverId: driverId }
    return driverId && vehicle.assignedDriverId === driverId ? { ...vehicle, assignedDriverId: null } : vehicle
  })
  const drivers = transport.drivers.map((driver) => {
    if (driver.id === driverId) return { ...driver, assignedVehicleId: vehicleId }
    // Without the check for null, pairing with no bus would copy every driver who has none, and
    // `save` would take those copies for changed drivers.
    return vehicleId && driver.assignedVehicleId === vehicleId ? { ...driver, assignedVehicleId: null } : driver
  })
  // Update the drivers of the routes too. Otherwise a route would name a driver who now drives another bus.
  const routes = transport.routes.map((route) => {
    // Search the new `vehicles`, not the old ones in `transport`. A route whose bus is not found
    // keeps its driver.
    const vehicle = vehicles.find(({ id }) => id === route.vehicleId)
    return vehicle ? { ...route, driverId: vehicle.assignedDriverId } : route
  })
  return { ...transport, vehicles, drivers, routes }
}

/** Creates or updates the driver's account in the driver app. */
export function syncAccount(transport: LocalTransport, driverId: string) {
  // Looks everything up in the given transport, so pass the state after the change. A driver
  // without a bus is synced without vehicle and route, and an unknown id does nothing.
  const driver = transport.drivers.find(({ id }) => id === driverId)
  if (!driver) return
  const vehicle = transport.vehicles.find(({ id }) => id === driver.assignedVehicleId)
  syncDriverAppAccount({ driver, vehicle, route: vehicle && routeForVehicle(transport, vehicle.id) })
}

/** Saves the change and updates the driver app accounts of changed drivers. Inactive accounts stay inactive. */
function save(before: LocalTransport, next: LocalTransport) {
  const saved = store.set(next)
  // `pair` returns untouched drivers as the same objects, so a driver object that was not in
  // `before` marks a change. Drivers without an account are skipped: saving does not create one.
  for (const driver of saved.drivers) {
    const account = findDriverAccount(driver.id)
    if (!account || before.drivers.includes(driver)) continue
    syncAccount(saved, driver.id)
    // Set the status again after the sync, using the account as it was read before it.
    if (account.status === 'inactive') setDriverAccountStatus(driver.id, 'inactive')
  }
}

/**
 * Without an id the row is created, with one it is updated.
 */
type New<Item extends Row> = Omit<Item, 'id'> & { id?: string }

export function upsertStoreDriver(transport: LocalTransport, given: New<TransportDriverItem>) {
  const driver = { ...given, id: given.id ?? newId('DR') }
  // Insert the driver before pairing, because `pair` only maps over existing rows. `save` still
  // gets the original transport to compare with.
  const next = { ...transport, drivers: upsert(transport.drivers, driver) }
  save(transport, pair(next, driver.assignedVehicleId, driver.id))
}

/** Adds or updates a bus. A bus without a route also gets an empty one. */
export function upsertStoreVehicle(transport: LocalTransport, given: New<TransportVehicleItem>) {
  const vehicle = { ...given, id: given.id ?? newId('VH') }
  // Prepared in any case, but added below only if no route belongs to the bus yet.
  const route: TransportRouteItem = {
    id: newId('RT'),
    name: `${vehicle.vehicleNumber} Route`,
    vehicleId: vehicle.id,
    driverId: vehicle.assignedDriverId,
    stopIds: [],
    status: 'active',
    configStatus: 'not_configured',
    setupStops: [],
    lockedBy: null,
    lockedAt: null,
    setupFinishedAt: null,
  }
  const next = {
    ...transport,
    vehicles: upsert(transport.vehicles, vehicle),
    routes: routeForVehicle(transport, vehicle.id) ? transport.routes : [...transport.routes, route],
  }
  // A bus saved without a driver also clears the assignment of the driver who had it.
  save(transport, pair(next, vehicle.id, vehicle.assignedDriverId))
}

export function removeStoreVehicle(transport: LocalTransport, vehicleId: string) {
  // Goes through `save`, so that the driver who loses the bus gets an updated account. The route
  // stays, without a bus.
  save(transport, {
    ...transport,
    vehicles: without(transport.vehicles, vehicleId),
    drivers: transport.drivers.map((driver) =>
      driver.assignedVehicleId === vehicleId ? { ...driver, assignedVehicleId: null } : driver,
    ),
    routes: transport.routes.map((route) => (route.vehicleId === vehicleId ? { ...route, vehicleId: null } : route)),
  })
}

export function removeStoreDriver(transport: LocalTransport, driverId: string) {
  removeDriverAccount(driverId)
  // Plain `set` is enough here: the remaining driver rows do not change, so there is no account to
  // sync.
  store.set({
    ...transport,
    drivers: without(transport.drivers, driverId),
    vehicles: transport.vehicles.map((vehicle) =>
      vehicle.assignedDriverId === driverId ? { ...vehicle, assignedDriverId: null } : vehicle,
    ),
  })
}

export function upsertStoreStop(transport: LocalTransport, given: New<LocalStop>) {
  store.set({ ...transport, stops: upsert(transport.stops, { ...given, id: given.id ?? newId('ST') }) })
}

/** Deletes a stop, and removes it from routes and students. */
export function removeStoreStop(transport: LocalTransport, stopId: string) {
  store.set({
    ...transport,
    stops: without(transport.stops, stopId),
    routes: transport.routes.map((route) => ({ ...route, stopIds: route.stopIds.filter((id) => id !== stopId) })),
    assignments: transport.assignments.filter(
      ({ pickupStopId, dropStopId }) => pickupStopId !== stopId && dropStopId !== stopId,
    ),
  })
}

/**
 * `void` drops the result of `set`, so callers get nothing back.
 */
export const saveStoreSettings = (transport: LocalTransport, settings: TransportSettings) =>
  void store.set({ ...transport, settings })

const isLocked = ({ configStatus }: TransportRouteItem) => configStatus === 'locked'

/** Locks a route, unless it has no stops. */
export function lockStoreRoute(transport: LocalTransport, route: TransportRouteItem, by = 'Admin') {
  // The setup stops count here. A route that has only stopIds cannot be locked.
  if (route.setupStops.length === 0) return
  const locked = { ...route, configStatus: 'locked' as const, lockedBy: by, lockedAt: new Date().toISOString() }
  store.set({ ...transport, routes: upsert(transport.routes, locked) })
  setRouteLock(route.id, by)
  // Pass the changed copy, since the wording of the notice depends on its configStatus.
  tellDriver(locked)
}

export function unlockStoreRoute(transport: LocalTransport, route: TransportRouteItem) {
  // normalizeRoute turns 'configured' into 'not_configured' if the route has no setup stops.
  const unlocked = normalizeRoute({ ...route, configStatus: 'configured', lockedBy: null, lockedAt: null })
  store.set({ ...transport, routes: upsert(transport.routes, unlocked) })
  setRouteLock(route.id, null)
  tellDriver(unlocked)
}

function tellDriver(route: TransportRouteItem) {
  const word = isLocked(route) ? 'locked' : 'unlocked'
  const name = route.name || route.id
  // The time in the id lets repeated locks of one route appear as separate notices. With a fixed
  // id the feed would replace the earlier one.
  addTransportNotice({
    id: `driver-route-${word}-${route.id}-${Date.now()}`,
    audience: 'driver',
    category: 'route',
    title: `Route setup ${word}`,
    message: isLocked(route)
      ? `${name} is locked by Admin. Stop edits are paused.`
      : `${name} is unlocked. You can edit stops again.`,
    href: '/more/route-setup',
    meta: { routeId: route.id },
  })
}
