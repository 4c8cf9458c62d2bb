import type { Uuid } from '../../core/api/wireTypes.ts'
import { useTransportDriversQuery } from '../../data/transport/transportDrivers.ts'
import { useTransportEnrollmentsQuery } from '../../data/transport/transportEnrollments.ts'
import { useTransportRoutesQuery } from '../../data/transport/transportRoutes.ts'
import { useTransportVehiclesQuery } from '../../data/transport/transportVehicles.ts'

/** The lists behind the totals. Dozens of requests: only for whom the service does not count. */
export function useFleetCounts(instituteId: Uuid, isNeeded: boolean) {
  const vehicles = useTransportVehiclesQuery(instituteId, isNeeded).data?.items
  const drivers = useTransportDriversQuery(instituteId, isNeeded).data?.items
  const routes = useTransportRoutesQuery(instituteId, isNeeded).data?.items
  const enrollments = useTransportEnrollmentsQuery(instituteId, isNeeded).data?.items
  return { fleet: vehicles && drivers && routes && { vehicles, drivers, routes }, enrollments }
}
