import { getAdminApiClient } from '../../core/api/admin.ts'
import { toWire } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { ClockTime, Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { type AdminQuery, adminQueryHook, instituteEnabled } from '../../core/query/useAdminQuery.ts'
import { type AdminListResult, loadMappedList, requireList } from '../loading.ts'
import type { AttendanceMethod, AttendanceOwner } from './attendanceConfig.ts'

export type AttendanceStatus = 'present' | 'absent' | 'leave'
type AttendanceSlotKind = 'day' | 'morning' | 'afternoon' | 'period'

export interface AttendanceMarkDto {
  id: Uuid
  studentId: Uuid
  enrollmentId: Uuid
  status: AttendanceStatus | null
}

/** The attendance of one section in one slot of a day. */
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
  /** Position of the slot in the day, from 0. */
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

/** A register with its marks counted. */
export interface AttendanceRegisterItem
  extends Pick<
    AttendanceRegisterDto,
    | 'id'
    | 'sectionId'
    | 'classId'
    | 'attendanceDate'
    | 'slotCode'
    | 'slotLabel'
    | 'subjectLabel'
    | 'status'
    | 'method'
    | 'owner'
  > {
  presentCount: number
  absentCount: number
  leaveCount: number
  totalMarks: number
}

interface AttendanceRegisterFilter {
  instituteId: Uuid
  academicYearId?: Uuid
  sectionId?: Uuid
  attendanceDate?: DateKey
  status?: string
}

/** A missing section or date means all of them. */
export type RegisterScope = Pick<AttendanceRegisterFilter, 'sectionId' | 'attendanceDate'>

export async function listAttendanceRegisters(filter: AttendanceRegisterFilter, client = getAdminApiClient()) {
  const instituteId = requireUuid(filter.instituteId, 'institute_id')
  const path = withQuery('/api/v1/attendance/registers', toWire({ ...filter, instituteId }))
  return client.get<AttendanceRegisterDto[]>(path)
}

/** Uses a short timeout, because saving a register waits for this request. */
export async function getAttendanceRegister(registerId: Uuid, client = getAdminApiClient()) {
  const path = `/api/v1/attendance/registers/${requireUuid(registerId, 'register_id')}`
  return client.get<AttendanceRegisterDto>(path, { timeoutMs: 5000 })
}

function attendanceRegisterDtoToItem(register: AttendanceRegisterDto): AttendanceRegisterItem {
  const { id, sectionId, classId, attendanceDate, slotCode, slotLabel, subjectLabel, status, method, owner } = register
  const marks = register.marks ?? []
  const count = (wanted: AttendanceStatus) => marks.filter((mark) => mark.status === wanted).length
  return {
    id,
    sectionId,
    classId,
    attendanceDate,
    slotCode,
    slotLabel,
    subjectLabel,
    status,
    method,
    owner,
    presentCount: count('present'),
    absentCount: count('absent'),
    leaveCount: count('leave'),
    totalMarks: marks.length,
  }
}

function attendanceRegisterDtosToItems(registers: AttendanceRegisterDto[]): AttendanceRegisterItem[] {
  return requireList(registers, 'Attendance registers').map(attendanceRegisterDtoToItem)
}

export async function loadAttendanceRegisters(
  instituteId: Uuid | null,
  filters: RegisterScope = {},
): Promise<AdminListResult<AttendanceRegisterItem>> {
  return loadMappedList(
    instituteId,
    (id) => listAttendanceRegisters({ instituteId: id, ...filters }),
    attendanceRegisterDtosToItems,
    'Failed to load attendance registers',
  )
}

export const attendanceRegistersQuery = (
  instituteId: Uuid | null,
  { sectionId, attendanceDate }: RegisterScope = {},
  enabled = true,
): AdminQuery<AdminListResult<AttendanceRegisterItem>> => ({
  queryKey: adminQueryKeys.attendance(instituteId, {
    sectionId: sectionId || null,
    attendanceDate: attendanceDate || null,
  }),
  queryFn: () => loadAttendanceRegisters(instituteId, { sectionId, attendanceDate }),
  enabled: instituteEnabled(instituteId, enabled),
})

export const useAttendanceRegistersQuery = adminQueryHook(attendanceRegistersQuery)

type CountedRegister = Pick<AttendanceRegisterItem, 'status' | 'totalMarks'>

/**
 * Returns the register that counts if a section is marked more than once a day: the last submitted one with marks.
 * `ofSection` has to be in the order of the day.
 */
export const lastSubmittedRegister = <Register extends CountedRegister>(ofSection: readonly Register[]) =>
  ofSection.findLast(({ status, totalMarks }) => status === 'submitted' && totalMarks > 0)
