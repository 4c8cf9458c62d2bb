import { getAdminApiClient } from '../../core/api/admin.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { adminQueryHook } from '../../core/query/useAdminQuery.ts'
import { liveTransportQuery, type OfDay, transportPath } from './transportQueries.ts'

/** The day's transport figures. */
export interface TransportAnalyticsSnapshot {
  tripDate: DateKey
  /** The number of buses on active trips. `activeDrivers` counts their drivers. */
  activeBuses?: number
  totalVehicles: number
  activeDrivers?: number
  totalDrivers: number
  /** Different students with an active enrollment. */
  studentsUsingTransport?: number
  activeEnrollments: number
  activeTrips: number
  /** Delayed trips among the active ones. */
  delayedTrips?: number
  /** The number of emergencies that are active or acknowledged. */
  openEmergencies: number
  busesWithStaleGps?: number
  /** Includes locked routes. */
  configuredRoutes: number
  totalRoutes: number
  tripsToday: number
  boardedToday: number
}

async function getTransportAnalytics({ instituteId, tripDate }: OfDay, client = getAdminApiClient()) {
  const path = transportPath('analytics', instituteId, { trip_date: tripDate?.trim() })
  return client.get<TransportAnalyticsSnapshot>(path)
}

export const transportAnalyticsQuery = (instituteId: Uuid | null, tripDate: DateKey, enabled = true) =>
  liveTransportQuery(
    instituteId,
    `analytics:${tripDate}`,
    (id) => getTransportAnalytics({ instituteId: id, tripDate }),
    enabled,
  )

export const useTransportAnalyticsOpsQuery = adminQueryHook(transportAnalyticsQuery)
