import { searchFor } from '../../core/format/searchText.ts'
import type { DriverAppAccount } from '../../data/device/driverAccounts.ts'
import type { TransportDriverItem } from '../../data/transport/transportDrivers.ts'
import { type Fleet, type VehicleName, vehicleNameOf } from '../snapshot.ts'

export type DriverRow = TransportDriverItem & {
  vehicle: VehicleName
  /** Status of the driver's account on this device. */
  account: DriverAppAccount['status'] | undefined
}

/** The drivers that match the search, with their bus and account. */
export function driverRows(
  drivers: readonly TransportDriverItem[],
  fleet: Fleet,
  accounts: readonly DriverAppAccount[],
  typed: string,
) {
  const isFound = searchFor(typed)
  return drivers
    .filter(({ name, phone, licenseNumber }) => isFound([name, phone, licenseNumber]))
    .map(
      (driver): DriverRow => ({
        ...driver,
        vehicle: vehicleNameOf(fleet, driver.assignedVehicleId),
        account: accounts.find(({ adminDriverId }) => adminDriverId === driver.id)?.status,
      }),
    )
}

interface DriverValues {
  displayName: string
  phone: string
  licenseNumber: string
  appAccountPin: string
}

const REQUIRED = 'Name, phone, and license number are required'

export function driverErrors({ displayName, phone, licenseNumber, appAccountPin }: DriverValues, isNew: boolean) {
  // If the PIN of an existing driver is left empty, it stays unchanged.
  const mayBeEmpty = !isNew && appAccountPin === ''
  return {
    displayName: !displayName.trim() && REQUIRED,
    phone: !phone.trim() && REQUIRED,
    licenseNumber: !licenseNumber.trim() && REQUIRED,
    appAccountPin: !mayBeEmpty && appAccountPin.length < 4 && 'App account PIN must be 4–8 digits',
  }
}
