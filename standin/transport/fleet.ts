/*
 * Defines vehicles and drivers as two resources that point at each other through
 * `assignedDriverId` and `assignedVehicleId`. Either side can be edited or removed; the hooks then
 * call `pair`, which brings the other side into line. The driver of a route follows from its
 * vehicle, so `pair` updates the routes as well.
 */
import type { Api } from '../kit/api.ts'
import { day, fixed, id, idOf, nullable, oneOf, optional, orElse, secret, text, whole } from '../kit/body.ts'
import { resource } from '../kit/resource.ts'
import { hashSecret } from '../kit/secrets.ts'
import type { World } from '../world.ts'

const status = oneOf('active', 'inactive', 'maintenance')
const notes = nullable(text({ min: 0 }))

/** Assigns the driver and the vehicle to each other, and removes earlier assignments of both. Either may be null. */
function pair(world: World, vehicleId: string | null, driverId: string | null) {
  const { transportVehicles: vehicles, transportDrivers: drivers, transportRoutes: routes } = world
  // Sets the driver of a vehicle and passes it on to the routes that use the vehicle.
  const seat = (id: string, assignedDriverId: string | null) => {
    vehicles.change(id, { assignedDriverId })
    for (const route of routes.where({ vehicleId: id })) routes.change(route.id, { driverId: assignedDriverId })
  }
  if (driverId) {
    // Frees the driver's other vehicles. When a driver moves from BUS-01 to BUS-04, BUS-01 and its
    // routes lose the driver here, and BUS-04 is seated further down.
    for (const { id } of vehicles.where({ assignedDriverId: driverId })) if (id !== vehicleId) seat(id, null)
    drivers.change(driverId, { assignedVehicleId: vehicleId })
  }
  // Skipped when a driver is only unassigned. Otherwise, other drivers who still point at this
  // vehicle let go of it before it is seated.
  if (vehicleId) {
    for (const { id } of drivers.where({ assignedVehicleId: vehicleId }))
      if (id !== driverId) drivers.change(id, { assignedVehicleId: null })
    seat(vehicleId, driverId)
  }
}

export function fleet(api: Api) {
  resource(api, {
    path: '/transport/vehicles',
    records: 'transportVehicles',
    body: {
      vehicleNumber: text({ max: 50 }),
      registrationNumber: text({ max: 50 }),
      capacity: whole({ max: 500 }),
      status,
      notes,
      assignedDriverId: nullable(idOf('transportDrivers')),
    },
    unique: [
      { fields: ['vehicleNumber'], message: 'A vehicle with this number already exists.' },
      { fields: ['registrationNumber'], message: 'A vehicle with this registration already exists.' },
    ],
    saved: (vehicle, previous, { world }) => {
      // A new vehicle has no previous record, which counts as no driver. Edits to other fields
      // leave the pairing alone.
      if (vehicle.assignedDriverId !== (previous?.assignedDriverId ?? null))
        pair(world, vehicle.id, vehicle.assignedDriverId)
    },
    remove: ({ id: vehicleId }, { world }) => {
      // Must run before the loop: `pair` finds the routes by this vehicle's id, and would leave
      // their driver in place if the id were already gone.
      pair(world, vehicleId, null)
      for (const route of world.transportRoutes.where({ vehicleId }))
        world.transportRoutes.change(route.id, { vehicleId: null })
    },
  })

  resource(api, {
    path: '/transport/drivers',
    records: 'transportDrivers',
    body: {
      displayName: text({ max: 200 }),
      phone: text({ max: 30 }),
      licenseNumber: text({ min: 0, max: 50 }),
      licenseExpiry: nullable(day),
      status,
      notes,
      assignedVehicleId: nullable(idOf('transportVehicles')),
      userProfileId: fixed(orElse(nullable(id), null)),
    },
    besides: { appAccountPin: optional(nullable(secret(/^\d{4,8}$/, 'must have 4 to 8 digits'))) },
    fresh: () => ({ photoAssetPath: null, appPin: null }),
    unique: [{ fields: ['phone'], message: 'A driver with this phone number already exists.' }],
    saved: (driver, previous, { world }, { appAccountPin: pin }) => {
      // A missing pin leaves the stored one, null removes it, and digits are stored as a hash.
      if (pin !== undefined) world.transportDrivers.change(driver.id, { appPin: pin && hashSecret(pin) })
      if (driver.assignedVehicleId !== (previous?.assignedVehicleId ?? null))
        pair(world, driver.assignedVehicleId, driver.id)
    },
    remove: ({ id: driverId }, { world }) => {
      pair(world, null, driverId)
      // `pair` has cleared the routes of the driver's vehicle; this also clears routes that name
      // the driver without it.
      for (const route of world.transportRoutes.where({ driverId }))
        world.transportRoutes.change(route.id, { driverId: null })
    },
    // Takes the hash out of the answer and tells only whether there is one.
    answer: (drivers) => drivers.map(({ appPin, ...driver }) => ({ ...driver, hasAppPin: appPin !== null })),
  })
}
