import { getAdminApiClient } from '../../core/api/admin.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { type AdminListResult, loadMappedList, requireList } from '../loading.ts'
import { type OfInstitute, transportPath } from './transportQueries.ts'
import type { FleetStatus } from './transportVehicles.ts'

export interface TransportDriverDto {
  id: Uuid
  instituteId: Uuid
  displayName: string
  /** Free text; the driver signs in to the driver app with it. */
  phone: string
  licenseNumber: string
  licenseExpiry: DateKey | null
  assignedVehicleId: Uuid | null
  hasAppPin: boolean
  photoAssetPath: string | null
  status: FleetStatus
  notes: string | null
  userProfileId: Uuid | null
}

export interface TransportDriverItem {
  id: Uuid
  name: string
  phone: string
  licenseNumber: string
  /** "" if unknown. */
  licenseExpiry: DateKey
  assignedVehicleId: Uuid | null
  hasAppPin: boolean
  photoAssetPath: string | null
  status: FleetStatus
  notes: string
}

export async function listTransportDrivers({ instituteId }: OfInstitute, client = getAdminApiClient()) {
  return client.get<TransportDriverDto[]>(transportPath('drivers', instituteId))
}

export function transportDriverDtosToItems(drivers: TransportDriverDto[]): TransportDriverItem[] {
  return requireList(drivers, 'Transport drivers').map((driver) => ({
    id: driver.id,
    name: driver.displayName?.trim() || 'Driver',
    phone: driver.phone ?? '',
    licenseNumber: driver.licenseNumber ?? '',
    // Removes the time, if there is one.
    licenseExpiry: driver.licenseExpiry?.slice(0, 10) ?? '',
    assignedVehicleId: driver.assignedVehicleId ?? null,
    hasAppPin: driver.hasAppPin ?? false,
    photoAssetPath: driver.photoAssetPath ?? null,
    status: driver.status,
    notes: driver.notes ?? '',
  }))
}

export async function loadTransportDrivers(instituteId: Uuid | null): Promise<AdminListResult<TransportDriverItem>> {
  return loadMappedList(
    instituteId,
    (id) => listTransportDrivers({ instituteId: id }),
    transportDriverDtosToItems,
    'Failed to load transport drivers',
  )
}

export const transportDriversQuery = instituteQuery(
  (id) => adminQueryKeys.transport(id, 'drivers'),
  loadTransportDrivers,
)

export const useTransportDriversQuery = adminQueryHook(transportDriversQuery)
