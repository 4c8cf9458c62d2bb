import { getAdminApiClient } from '../../core/api/admin.ts'
import type { IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryHook } from '../../core/query/useAdminQuery.ts'
import { liveTransportQuery, type OfInstitute, transportPath } from './transportQueries.ts'
import type { TripTimelineEntry } from './transportTrips.ts'

/** A driver's call for help. */
export interface TransportEmergency {
  id: Uuid
  instituteId: Uuid
  status: 'active' | 'acknowledged' | 'resolved'
  tripId: Uuid | null
  /** All trips of this bus are marked with the emergency. */
  vehicleId: Uuid | null
  vehicleNumber: string | null
  driverName: string | null
  routeName: string | null
  /** "SOS", "Breakdown"; shown unchanged. */
  emergencyType: string
  /** Written by the driver. */
  note: string | null
  latitude: number | null
  longitude: number | null
  createdAt: IsoTime
  timeline: TripTimelineEntry[]
}

export async function listTransportEmergencies(
  { instituteId, status }: OfInstitute & { status?: TransportEmergency['status'] },
  client = getAdminApiClient(),
) {
  const emergencies = await client.get<TransportEmergency[]>(transportPath('emergencies', instituteId, { status }))
  return emergencies.map((emergency) => ({
    ...emergency,
    latitude: emergency.latitude ?? null,
    longitude: emergency.longitude ?? null,
    createdAt: emergency.createdAt ?? '',
    timeline: emergency.timeline ?? [],
  }))
}

const emergencyPath = (emergencyId: Uuid, step: string) =>
  `/api/v1/transport/emergencies/${encodeURIComponent(emergencyId)}/${step}`

export async function acknowledgeTransportEmergencyApi(emergencyId: Uuid, client = getAdminApiClient()) {
  return client.post<TransportEmergency>(emergencyPath(emergencyId, 'acknowledge'), undefined, {
    expectedFields: { status: 'acknowledged' },
  })
}

export async function resolveTransportEmergencyApi(
  emergencyId: Uuid,
  note: string | null = null,
  client = getAdminApiClient(),
) {
  const expectedFields = { status: 'resolved' }
  return client.post<TransportEmergency>(
    emergencyPath(emergencyId, 'resolve'),
    { resolve_note: note },
    { expectedFields: expectedFields },
  )
}

export const transportEmergenciesQuery = (instituteId: Uuid | null, enabled = true) =>
  liveTransportQuery(instituteId, 'emergencies', (id) => listTransportEmergencies({ instituteId: id }), enabled)

export const useTransportEmergenciesQuery = adminQueryHook(transportEmergenciesQuery)
