import { getAdminApiClient } from '../core/api/admin.ts'
import { changedFields, given, toWire } from '../core/api/changes.ts'
import { withChoicesOfOthers } from '../core/api/choices.ts'
import type { CreateMemory } from '../core/api/create.ts'
import { requireUuid } from '../core/api/ids.ts'
import type { Uuid } from '../core/api/wireTypes.ts'
import { withUsualDigits } from '../core/format/digits.ts'
import { textOrNull } from '../core/format/textOrNull.ts'
import type { TransportDriverDto } from '../data/transport/transportDrivers.ts'
import type { TransportEnrollmentDto } from '../data/transport/transportEnrollmentRecords.ts'
import { type OfInstitute, transportPath } from '../data/transport/transportQueries.ts'
import type { TransportRouteDto, TransportStopDto } from '../data/transport/transportRoutes.ts'
import {
  TRANSPORT_WEEKDAY_LABELS,
  type TransportSettings,
  type TransportSettingsDto,
  type TransportWeekday,
} from '../data/transport/transportSettings.ts'
import type { TransportVehicleDto } from '../data/transport/transportVehicles.ts'

/** In the changes below, missing fields stay unchanged, and a blank note or date clears the stored one. */

type VehicleFields = Omit<TransportVehicleDto, 'id' | 'instituteId'>

export type DriverFields = Pick<
  TransportDriverDto,
  'displayName' | 'phone' | 'licenseNumber' | 'licenseExpiry' | 'status' | 'notes' | 'assignedVehicleId'
> & {
  /**
   * The driver's PIN for the driver app, with 4 to 8 digits. The service never returns it, and a request that contains
   * it is never queued offline.
   */
  appAccountPin?: string
}

type RouteChanges = Partial<Pick<TransportRouteDto, 'name' | 'vehicleId' | 'driverId' | 'status' | 'configStatus'>>

type StopChanges = Partial<
  Pick<TransportStopDto, 'name' | 'locationLabel' | 'latitude' | 'longitude' | 'routeOrder' | 'notificationRadiusM'>
>

type EnrollmentChanges = Partial<Pick<TransportEnrollmentDto, 'routeId' | 'pickupStopId' | 'dropStopId' | 'status'>>

const recordPath = (resource: string, id: Uuid, wireName: string) =>
  `/api/v1/transport/${resource}/${requireUuid(id, wireName)}`

const trimmed = (fields: object) =>
  Object.fromEntries(
    Object.entries(fields).map(([name, value]: [string, unknown]) => [
      name,
      typeof value === 'string' ? value.trim() : value,
    ]),
  )

const vehicleBody = ({ notes, ...fields }: Partial<VehicleFields>) =>
  toWire({ ...trimmed(fields), notes: given(notes, textOrNull) })

const driverBody = ({ phone, notes, licenseExpiry, appAccountPin, ...fields }: Partial<DriverFields>) =>
  toWire({
    ...trimmed(fields),
    phone: given(phone, withUsualDigits)?.trim(),
    notes: given(notes, textOrNull),
    licenseExpiry: given(licenseExpiry, textOrNull),
    // If omitted, the stored PIN stays.
    appAccountPin: appAccountPin?.trim() || undefined,
  })

export async function createTransportVehicle(
  { instituteId, ...fields }: OfInstitute & VehicleFields,
  client = getAdminApiClient(),
) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  const { vehicleNumber, registrationNumber } = fields
  return client.post<TransportVehicleDto>(
    '/api/v1/transport/vehicles',
    { institute_id, ...vehicleBody(fields) },
    {
      recognise: {
        in: transportPath('vehicles', instituteId),
        like: { vehicleNumber, registrationNumber },
        isUnique: true,
        checkExistingFirst: true,
      },
    },
  )
}

const vehiclePath = (vehicleId: Uuid) => recordPath('vehicles', vehicleId, 'vehicle_id')

export async function updateTransportVehicle(
  vehicleId: Uuid,
  changes: Partial<VehicleFields>,
  client = getAdminApiClient(),
) {
  return client.patch<TransportVehicleDto>(vehiclePath(vehicleId), changedFields(vehicleBody(changes)))
}

export async function deleteTransportVehicle(vehicleId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(vehiclePath(vehicleId))
}

export async function createTransportDriver(
  { instituteId, ...fields }: OfInstitute & DriverFields,
  { memory }: { memory?: CreateMemory } = {},
  client = getAdminApiClient(),
) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  const body = driverBody(fields)
  const recognise = {
    in: transportPath('drivers', instituteId),
    like: { displayName: fields.displayName, phone: body.phone },
    isUnique: true,
    checkExistingFirst: true,
  }
  return client.post<TransportDriverDto>(
    '/api/v1/transport/drivers',
    { institute_id, user_profile_id: null, app_account_pin: null, ...changedFields(body) },
    { recognise, memory },
  )
}

const driverPath = (driverId: Uuid) => recordPath('drivers', driverId, 'driver_id')

export async function updateTransportDriver(
  driverId: Uuid,
  changes: Partial<DriverFields>,
  client = getAdminApiClient(),
) {
  return client.patch<TransportDriverDto>(driverPath(driverId), changedFields(driverBody(changes)))
}

/** Also ends the driver's login to the driver app. */
export async function deleteTransportDriver(driverId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(driverPath(driverId))
}

export async function updateTransportRoute(routeId: Uuid, changes: RouteChanges, client = getAdminApiClient()) {
  const path = recordPath('routes', routeId, 'route_id')
  return client.patch<TransportRouteDto>(path, changedFields(toWire(trimmed(changes))))
}

const stopPath = (stopId: Uuid) => recordPath('stops', stopId, 'stop_id')

export async function updateTransportStop(stopId: Uuid, changes: StopChanges, client = getAdminApiClient()) {
  return client.patch<TransportStopDto>(stopPath(stopId), changedFields(toWire(trimmed(changes))))
}

/** Removes the stop from its route and its students. The service keeps its history. */
export async function deleteTransportStop(stopId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(stopPath(stopId))
}

/** Creates the enrollment without stops, because they are chosen in the driver app. */
export async function createTransportEnrollment(
  {
    instituteId,
    studentId,
    routeId,
    status,
  }: OfInstitute &
    Pick<TransportEnrollmentDto, 'studentId' | 'routeId'> & {
      status?: TransportEnrollmentDto['status']
    },
  client = getAdminApiClient(),
) {
  const seat = {
    institute_id: requireUuid(instituteId, 'institute_id'),
    student_id: requireUuid(studentId, 'student_id'),
    route_id: requireUuid(routeId, 'route_id'),
    pickup_stop_id: null,
    drop_stop_id: null,
    status,
  }
  return client.post<TransportEnrollmentDto>('/api/v1/transport/enrollments', seat, {
    recognise: { in: transportPath('enrollments', instituteId), like: { studentId, routeId }, isUnique: true },
  })
}

const enrollmentPath = (enrollmentId: Uuid) => recordPath('enrollments', enrollmentId, 'enrollment_id')

export async function updateTransportEnrollment(
  enrollmentId: Uuid,
  changes: EnrollmentChanges,
  client = getAdminApiClient(),
) {
  return client.patch<TransportEnrollmentDto>(enrollmentPath(enrollmentId), changedFields(toWire(changes)))
}

export async function deleteTransportEnrollment(enrollmentId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(enrollmentPath(enrollmentId))
}

const dayNumbers = (days: readonly TransportWeekday[]) => days.map((day) => TRANSPORT_WEEKDAY_LABELS.indexOf(day))

/** `previous` has the working days before the change, so that only the changed days are overwritten. */
export async function saveTransportSettings(
  {
    instituteId,
    workingDays,
    previous,
    ...changes
  }: OfInstitute & Partial<TransportSettings> & { previous?: Pick<TransportSettings, 'workingDays'> },
  client = getAdminApiClient(),
) {
  const body = toWire({
    ...trimmed(changes),
    workingDays: given(workingDays, dayNumbers),
    previous: previous && toWire({ workingDays: dayNumbers(previous.workingDays) }),
  })
  const path = transportPath('settings', instituteId)
  return client.put<TransportSettingsDto>(path, body, { complete: previous && { withChoicesOfOthers } })
}
