import { useMemo } from 'react'
import type { Uuid } from '../core/api/wireTypes.ts'
import { isListKnown } from '../core/listState.ts'
import { type TransportDriverItem, useTransportDriversQuery } from '../data/transport/transportDrivers.ts'
import { type TransportRouteItem, useTransportRoutesQuery } from '../data/transport/transportRoutes.ts'
import { type TransportVehicleItem, useTransportVehiclesQuery } from '../data/transport/transportVehicles.ts'
import { useListRows } from '../shell/kit/lists/listRows.ts'

/** Buses, drivers and routes, which refer to each other by id. */
export interface TransportSnapshot {
  vehicles: TransportVehicleItem[]
  drivers: TransportDriverItem[]
  routes: TransportRouteItem[]
}

export interface Fleet extends TransportSnapshot {
  /** False until all lists have loaded. Until then, a name that is not found may still exist. */
  isWhole: boolean
}

/** Loads all buses, drivers and routes, so that a list can show their names next to its own rows. */
export function useTransportSnapshot(instituteId: Uuid | null): Fleet {
  const vehicles = useListRows(useTransportVehiclesQuery(instituteId))
  const drivers = useListRows(useTransportDriversQuery(instituteId))
  const routes = useListRows(useTransportRoutesQuery(instituteId))
  const isWhole = [vehicles, drivers, routes].every(isListKnown)
  return useMemo(
    () => ({ vehicles: vehicles.items, drivers: drivers.items, routes: routes.items, isWhole }),
    [vehicles.items, drivers.items, routes.items, isWhole],
  )
}

const nameless = ({ isWhole }: Fleet, id: Uuid | null) => (id && !isWhole ? '…' : '—')

export const driverNameOf = (fleet: Fleet, driverId: Uuid | null) =>
  fleet.drivers.find(({ id }) => id === driverId)?.name ?? nameless(fleet, driverId)

export type VehicleName = Pick<TransportVehicleItem, 'vehicleNumber' | 'registrationNumber'>

export const vehicleNameOf = (fleet: Fleet, vehicleId: Uuid | null): VehicleName =>
  fleet.vehicles.find(({ id }) => id === vehicleId) ?? {
    vehicleNumber: nameless(fleet, vehicleId),
    registrationNumber: '',
  }

/** "BUS-04 · KA-01-TV-0004" */
export const vehicleLabel = ({ vehicleNumber, registrationNumber }: VehicleName) =>
  `${vehicleNumber} · ${registrationNumber}`

export const routeForVehicle = ({ routes }: Pick<TransportSnapshot, 'routes'>, vehicleId: Uuid) =>
  routes.find((route) => route.vehicleId === vehicleId)

export const routeStudentCount = ({ setupStops }: Pick<TransportRouteItem, 'setupStops'>) =>
  new Set(setupStops.flatMap(({ studentIds }) => studentIds)).size
