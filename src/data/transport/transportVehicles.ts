import { getAdminApiClient } from '../../core/api/admin.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { type AdminListResult, loadMappedList, requireList } from '../loading.ts'
import { type OfInstitute, transportPath } from './transportQueries.ts'

/** Status of a vehicle or a driver. For a driver, "maintenance" means on leave. */
export type FleetStatus = 'active' | 'inactive' | 'maintenance'

export interface TransportVehicleDto {
  id: Uuid
  instituteId: Uuid
  /** "BUS-04" */
  vehicleNumber: string
  registrationNumber: string
  capacity: number
  status: FleetStatus
  assignedDriverId: Uuid | null
  notes: string | null
}

export interface TransportVehicleItem {
  id: Uuid
  vehicleNumber: string
  registrationNumber: string
  capacity: number
  status: FleetStatus
  assignedDriverId: Uuid | null
  notes: string
}

export async function listTransportVehicles({ instituteId }: OfInstitute, client = getAdminApiClient()) {
  return client.get<TransportVehicleDto[]>(transportPath('vehicles', instituteId))
}

export function transportVehicleDtosToItems(vehicles: TransportVehicleDto[]): TransportVehicleItem[] {
  return requireList(vehicles, 'Transport vehicles').map(
    ({ id, vehicleNumber, registrationNumber, capacity, status, assignedDriverId, notes }) => ({
      id,
      vehicleNumber: vehicleNumber?.trim() || 'Bus',
      registrationNumber: registrationNumber ?? '',
      capacity: capacity ?? 0,
      status,
      assignedDriverId: assignedDriverId ?? null,
      notes: notes ?? '',
    }),
  )
}

export async function loadTransportVehicles(instituteId: Uuid | null): Promise<AdminListResult<TransportVehicleItem>> {
  return loadMappedList(
    instituteId,
    (id) => listTransportVehicles({ instituteId: id }),
    transportVehicleDtosToItems,
    'Failed to load transport vehicles',
  )
}

export const transportVehiclesQuery = instituteQuery(
  (id) => adminQueryKeys.transport(id, 'vehicles'),
  loadTransportVehicles,
)

export const useTransportVehiclesQuery = adminQueryHook(transportVehiclesQuery)
