import type { Uuid } from '../../core/api/wireTypes.ts'
import { searchFor } from '../../core/format/searchText.ts'
import type { TransportDriverItem } from '../../data/transport/transportDrivers.ts'
import type { TransportVehicleItem } from '../../data/transport/transportVehicles.ts'
import { driverNameOf, type Fleet } from '../snapshot.ts'

export type VehicleRow = TransportVehicleItem & {
  driverName: string
}

/** The vehicles that match the search, with the names of their drivers. */
export function vehicleRows(vehicles: readonly TransportVehicleItem[], fleet: Fleet, typed: string) {
  const isFound = searchFor(typed)
  return vehicles
    .map((vehicle): VehicleRow => ({ ...vehicle, driverName: driverNameOf(fleet, vehicle.assignedDriverId) }))
    .filter(({ vehicleNumber, registrationNumber, notes, driverName }) =>
      isFound([vehicleNumber, registrationNumber, notes, driverName]),
    )
}

/**
 * Returns the drivers to choose from. Each label names the driver's current bus, because choosing a driver takes the
 * driver off that bus.
 */
export function driverOptions(
  drivers: readonly TransportDriverItem[],
  vehicles: readonly TransportVehicleItem[],
  /** The vehicle for which a driver is chosen. Undefined for a new vehicle. */
  vehicleId: Uuid | undefined,
) {
  const numbers = new Map(vehicles.map(({ id, vehicleNumber }) => [id, vehicleNumber]))
  return drivers.map(({ id, name, assignedVehicleId }) => {
    const place = assignedVehicleId && numbers.get(assignedVehicleId)
    const isHere = assignedVehicleId !== null && assignedVehicleId === vehicleId
    const whereabouts = isHere ? 'assigned here' : place ? `currently on ${place}` : 'available'
    return { value: id, label: `${name} · ${whereabouts}` }
  })
}
