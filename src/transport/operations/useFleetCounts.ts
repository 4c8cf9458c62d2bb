import type { Uuid } from '../../core/api/wireTypes.ts'
import { useTransportDriversQuery } from '../../data/transport/transportDrivers.ts'
import { useTransportEnrollmentsQuery } from '../../data/transport/transportEnrollments.ts'
import { useTransportRoutesQuery } from '../../data/transport/transportRoutes.ts'
import { useTransportVehiclesQuery } from '../../data/transport/transportVehicles.ts'

/**
 * Loads the lists behind the totals. This takes dozens of requests, so it is only done if the analytics lack the
 * totals.
 */
export function useFleetCounts(instituteId: Uuid, isNeeded: boolean) {
  const vehicles = useTransportVehiclesQuery(instituteId, isNeeded).data?.items
  const drivers = useTransportDriversQuery(instituteId, isNeeded).data?.items
  const routes = useTransportRoutesQuery(instituteId, isNeeded).data?.items
  const enrollments = useTransportEnrollmentsQuery(instituteId, isNeeded).data?.items
  return { fleet: vehicles && drivers && routes && { vehicles, drivers, routes }, enrollments }
}
