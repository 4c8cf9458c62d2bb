import { getAdminApiClient } from '../../core/api/admin.ts'
import { toWire } from '../../core/api/changes.ts'
import { isUuid, requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { adminQueryHook } from '../../core/query/useAdminQuery.ts'
import { liveTransportQuery, type OfInstitute, transportPath } from './transportQueries.ts'

/** A student does not ride on one day. The enrollment stays unchanged. */
export interface TransportDailyException {
  id: Uuid
  instituteId: Uuid
  studentId: Uuid
  exceptionType: 'NOT_RIDING'
  reason: string | null
  serviceDate: DateKey
}

interface NewDailyException extends OfInstitute {
  studentId: Uuid
  /** Today if missing. */
  serviceDate?: DateKey
  notes?: string
}

async function listTransportDailyExceptions({
  instituteId,
  serviceDate,
  studentId,
}: OfInstitute & { serviceDate: DateKey; studentId?: Uuid }) {
  const filters = { date: serviceDate.trim(), student_id: studentId?.trim() }
  const path = transportPath('daily-exceptions', instituteId, filters)
  const exceptions = await getAdminApiClient().get<TransportDailyException[]>(path)
  // The type can be missing, because `NOT_RIDING` is the only one so far.
  return exceptions.map((exception) => ({ ...exception, exceptionType: exception.exceptionType ?? 'NOT_RIDING' }))
}

export async function createTransportDailyException({ instituteId, studentId, serviceDate, notes }: NewDailyException) {
  if (!isUuid(instituteId) || !isUuid(studentId)) throw new Error('institute_id and student_id must be valid UUIDs')
  const day = serviceDate?.trim() || undefined
  const body = toWire({
    instituteId: instituteId.trim(),
    studentId: studentId.trim(),
    exceptionType: 'NOT_RIDING',
    serviceDate: day,
    notes,
  })
  // A student has only one exception per day, even if the request is repeated.
  const record = day && `not-riding ${studentId} ${day}`
  return getAdminApiClient().post<TransportDailyException>('/api/v1/transport/daily-exceptions', body, { record })
}

/** Deletes the exception, so that the student is expected on the bus again. */
export async function cancelTransportDailyException(exceptionId: Uuid) {
  const id = requireUuid(exceptionId, 'exception id')
  return getAdminApiClient().delete<void>(`/api/v1/transport/daily-exceptions/${id}`)
}

export const transportDailyExceptionsQuery = (instituteId: Uuid | null, serviceDate: DateKey, enabled = true) =>
  liveTransportQuery(
    instituteId,
    `daily-exceptions:${serviceDate}`,
    (id) => listTransportDailyExceptions({ instituteId: id, serviceDate }),
    enabled,
  )

export const useTransportDailyExceptionsQuery = adminQueryHook(transportDailyExceptionsQuery)
