import { getAdminApiClient } from '../core/api/admin.ts'
import type { Uuid } from '../core/api/wireTypes.ts'
import { adminQueryKeys } from '../core/query/keys.ts'
import { type AdminQuery, adminQueryHook, instituteEnabled } from '../core/query/useAdminQuery.ts'
import { type AdminLoadResult, loadMappedList, requireList } from './loading.ts'
import { type OfInstitute, transportPath } from './transportQueries.ts'

/** A driver on "maintenance" is on leave. */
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
      vehicleNumber,
      registrationNumber,
      capacity,
      status,
      assignedDriverId: assignedDriverId ?? null,
      notes: notes ?? '',
    }),
  )
}

export type TransportVehiclesResult = AdminLoadResult<{ items: TransportVehicleItem[] }>

export async function loadTransportVehicles(instituteId: Uuid | null): Promise<TransportVehiclesResult> {
  return loadMappedList(
    instituteId,
    (id) => listTransportVehicles({ instituteId: id }),
    transportVehicleDtosToItems,
    'Failed to load transport vehicles',
  )
}

export const transportVehiclesQuery = (
  instituteId: Uuid | null,
  enabled = true,
): AdminQuery<TransportVehiclesResult> => ({
  queryKey: adminQueryKeys.transport(instituteId, 'vehicles'),
  queryFn: () => loadTransportVehicles(instituteId),
  enabled: instituteEnabled(instituteId, enabled),
})

export const useTransportVehiclesQuery = adminQueryHook(transportVehiclesQuery)
