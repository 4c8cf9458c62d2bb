import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { ClockTime, IsoTime, Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'

export type AttendanceMethod = 'daily' | 'morning_first_period' | 'morning_afternoon' | 'period_wise'
export type AttendanceOwner = 'class_teacher' | 'current_period_teacher' | 'attendance_incharge'
export type AttendanceStatus = 'present' | 'absent' | 'leave'
export type AttendanceSlotKind = 'day' | 'morning' | 'afternoon' | 'period'

/** How and by whom students are marked from a day on. Versions are only added. */
export interface AttendanceConfigDto {
  id: Uuid
  instituteId: Uuid
  effectiveFrom: DateKey
  method: AttendanceMethod
  owner: AttendanceOwner
  scope: 'institute' | 'class' | 'section'
  classCodes: string[]
  /** "A" means section A of every class. */
  sectionCodes: string[]
  /** Decides between versions of one day. */
  createdAt: IsoTime
  createdByUserProfileId: Uuid | null
}

export interface AttendanceMarkDto {
  id: Uuid
  studentId: Uuid
  enrollmentId: Uuid
  status: AttendanceStatus | null
}

/** One section, one day, one slot. */
export interface AttendanceRegisterDto {
  id: Uuid
  instituteId: Uuid
  academicYearId: Uuid
  classId: Uuid
  sectionId: Uuid
  configVersionId: Uuid
  attendanceDate: DateKey
  slotKind: AttendanceSlotKind
  /** "slot:day", "slot:morning-first", "slot:morning", "slot:afternoon" or "slot:period:<n>" with n from 0. */
  slotCode: string
  slotLabel: string
  /** Position in the day, from 0. */
  periodIndex: number | null
  timetableSlotId: Uuid | null
  subjectLabel: string | null
  startsAt: ClockTime | null
  endsAt: ClockTime | null
  status: 'draft' | 'submitted'
  method: AttendanceMethod
  owner: AttendanceOwner
  marks: AttendanceMarkDto[]
}

export interface AttendanceRegisterFilter {
  instituteId: Uuid
  academicYearId?: Uuid
  sectionId?: Uuid
  attendanceDate?: DateKey
  status?: string
}

export async function listAttendanceRegisters(
  { instituteId, academicYearId, sectionId, attendanceDate, status }: AttendanceRegisterFilter,
  client = getAdminApiClient(),
) {
  return client.get<AttendanceRegisterDto[]>(
    withQuery('/api/v1/attendance/registers', {
      institute_id: requireUuid(instituteId, 'institute_id'),
      academic_year_id: academicYearId,
      section_id: sectionId,
      attendance_date: attendanceDate,
      status,
    }),
  )
}

export async function getAttendanceRegister(registerId: Uuid, client = getAdminApiClient()) {
  return client.get<AttendanceRegisterDto>(`/api/v1/attendance/registers/${requireUuid(registerId, 'register_id')}`)
}

export async function getAttendanceConfig({ instituteId }: { instituteId: Uuid }, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<AttendanceConfigDto[]>(withQuery('/api/v1/attendance/config', { institute_id }))
}
