import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { ActiveStatus, ClockTime, IsoTime, Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'

/** A driver on "maintenance" is on leave. */
export type FleetStatus = 'active' | 'inactive' | 'maintenance'
export type ApprovalStatus = 'pending' | 'approved' | 'rejected'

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

export interface TransportRouteDto {
  id: Uuid
  instituteId: Uuid
  name: string
  vehicleId: Uuid | null
  driverId: Uuid | null
  status: ActiveStatus
  configStatus: 'not_configured' | 'configured' | 'locked'
  approvalStatus: ApprovalStatus
  /** Shown as it comes. */
  lockedByUserId: string | null
  lockedAt: IsoTime | null
  setupFinishedAt: IsoTime | null
}

export interface TransportStopDto {
  id: Uuid
  instituteId: Uuid
  routeId: Uuid
  name: string
  /** "parking" is the bus park, never shown as a stop. */
  kind: 'stop' | 'parking'
  locationLabel: string
  latitude: number
  longitude: number
  /** From 1. */
  routeOrder: number
  /** Metres; null: the default of the institute. */
  notificationRadiusM: number | null
  approvalStatus: ApprovalStatus
  createdAt: IsoTime
}

export interface TransportEnrollmentDto {
  id: Uuid
  instituteId: Uuid
  studentId: Uuid
  routeId: Uuid
  pickupStopId: Uuid | null
  dropStopId: Uuid | null
  status: 'active' | 'inactive' | 'ended'
  approvalStatus: ApprovalStatus
}

export interface TransportSettingsDto {
  defaultNotificationRadiusM: number
  defaultPickupBufferMins: number
  /** 0 Sunday to 6 Saturday. */
  workingDays: number[]
  notificationsEnabled: boolean
  /** The driver app may remember signed-in drivers. */
  rememberEnabled: boolean
  defaultPickupTime: ClockTime
  schoolLocationLabel: string | null
  schoolLatitude: number | null
  schoolLongitude: number | null
  schoolNotificationRadiusM: number
}

interface OfInstitute {
  instituteId: Uuid
}

function transportPath(resource: string, instituteId: Uuid) {
  return withQuery(`/api/v1/transport/${resource}`, { institute_id: requireUuid(instituteId, 'institute_id') })
}

export async function listTransportVehicles({ instituteId }: OfInstitute, client = getAdminApiClient()) {
  return client.get<TransportVehicleDto[]>(transportPath('vehicles', instituteId))
}

export async function listTransportDrivers({ instituteId }: OfInstitute, client = getAdminApiClient()) {
  return client.get<TransportDriverDto[]>(transportPath('drivers', instituteId))
}

export async function listTransportRoutes({ instituteId }: OfInstitute, client = getAdminApiClient()) {
  return client.get<TransportRouteDto[]>(transportPath('routes', instituteId))
}

export async function listTransportStops({ routeId }: { routeId: Uuid }, client = getAdminApiClient()) {
  const route_id = requireUuid(routeId, 'route_id')
  return client.get<TransportStopDto[]>(withQuery('/api/v1/transport/stops', { route_id }))
}

export async function listTransportEnrollments({ instituteId }: OfInstitute, client = getAdminApiClient()) {
  return client.get<TransportEnrollmentDto[]>(transportPath('enrollments', instituteId))
}

export async function getTransportSettings({ instituteId }: OfInstitute, client = getAdminApiClient()) {
  return client.get<TransportSettingsDto>(transportPath('settings', instituteId))
}
