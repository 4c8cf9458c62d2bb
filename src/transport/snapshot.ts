import { useMemo } from 'react'
import type { Uuid } from '../core/api/wireTypes.ts'
import { type TransportDriverItem, useTransportDriversQuery } from '../data/transport/transportDrivers.ts'
import { type TransportRouteItem, useTransportRoutesQuery } from '../data/transport/transportRoutes.ts'
import { type TransportVehicleItem, useTransportVehiclesQuery } from '../data/transport/transportVehicles.ts'
import { useListRows } from '../shell/kit/lists/listRows.ts'

/** What buses, drivers and routes know of each other. */
export interface TransportSnapshot {
  vehicles: TransportVehicleItem[]
  drivers: TransportDriverItem[]
  routes: TransportRouteItem[]
}

/** The names that a list shows beside its own rows. What has not arrived yet, or may not be read, is missing in it. */
export function useTransportSnapshot(instituteId: Uuid | null): TransportSnapshot {
  const { items: vehicles } = useListRows(useTransportVehiclesQuery(instituteId))
  const { items: drivers } = useListRows(useTransportDriversQuery(instituteId))
  const { items: routes } = useListRows(useTransportRoutesQuery(instituteId))
  return useMemo(() => ({ vehicles, drivers, routes }), [vehicles, drivers, routes])
}

export const routeForVehicle = ({ routes }: Pick<TransportSnapshot, 'routes'>, vehicleId: Uuid) =>
  routes.find((route) => route.vehicleId === vehicleId)

export const routeStudentCount = ({ setupStops }: Pick<TransportRouteItem, 'setupStops'>) =>
  new Set(setupStops.flatMap(({ studentIds }) => studentIds)).size

export const routeDriverName = (
  { drivers }: Pick<TransportSnapshot, 'drivers'>,
  { driverId }: Pick<TransportRouteItem, 'driverId'>,
) => drivers.find(({ id }) => id === driverId)?.name ?? '—'

/** "BUS-04 · KA-01-TV-0004" */
export const vehicleLabel = ({
  vehicleNumber,
  registrationNumber,
}: Pick<TransportVehicleItem, 'vehicleNumber' | 'registrationNumber'>) => `${vehicleNumber} · ${registrationNumber}`

export function routeVehicleLabel(
  { vehicles }: Pick<TransportSnapshot, 'vehicles'>,
  { vehicleId }: Pick<TransportRouteItem, 'vehicleId'>,
) {
  const vehicle = vehicles.find(({ id }) => id === vehicleId)
  return vehicle ? vehicleLabel(vehicle) : '—'
}
