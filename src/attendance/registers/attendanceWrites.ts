import { getAdminApiClient, getServiceClient } from '../../core/api/admin.ts'
import { changedFields, toWire } from '../../core/api/changes.ts'
import { requireUuid, requireUuids } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { Completion, WriteOptions } from '../../core/api/write.ts'
import type { DateKey } from '../../core/format/dates.ts'
import type { AttendanceRegisterDto, AttendanceStatus } from '../../data/attendance/attendance.ts'
import type { AttendanceRegisterSlot } from '../../data/attendance/attendanceSlots.ts'

interface AttendanceMarkInput {
  enrollmentId: Uuid
  status: AttendanceStatus
}

type PlaceField = 'instituteId' | 'academicYearId' | 'classId' | 'sectionId' | 'configVersionId' | 'attendanceDate'

interface AttendanceRegisterInput extends AttendanceRegisterSlot, Pick<AttendanceRegisterDto, PlaceField> {
  marks: AttendanceMarkInput[]
}

type AttendanceRegisterChanges = Partial<Omit<AttendanceRegisterSlot, 'slotKind' | 'slotCode'>> & {
  marks?: AttendanceMarkInput[]
}

const markBodies = (marks: AttendanceMarkInput[]) =>
  marks.map(({ enrollmentId, status }) => toWire({ enrollmentId, status }))

/** Identifies a new register in the offline queue. A section has one register per slot and day. */
export const registerRecord = (sectionId: Uuid, date: DateKey, slotCode: string) =>
  `attendance-register ${sectionId} ${date} ${slotCode}`

/**
 * Creates a draft register. The offline queue identifies the register by section, day and slot, so sending it again
 * creates no duplicate, and offline corrections are merged into the queued register.
 */
export async function createAttendanceRegister(
  { afterwards, ...input }: AttendanceRegisterInput & Pick<WriteOptions, 'afterwards'>,
  client = getAdminApiClient(),
) {
  const { instituteId, academicYearId, classId, sectionId, configVersionId, attendanceDate, slotCode } = input
  const place = requireUuids({ instituteId, academicYearId, classId, sectionId, configVersionId })
  const body = toWire({ ...input, ...place, marks: markBodies(input.marks) })
  return client.post<AttendanceRegisterDto>('/api/v1/attendance/registers', body, {
    record: registerRecord(sectionId, attendanceDate, slotCode),
    afterwards,
  })
}

/** Pass only the changed marks. `complete` adds the current marks of the other students. */
export async function updateAttendanceRegister(
  registerId: Uuid,
  { afterwards, ...changes }: AttendanceRegisterChanges & Pick<WriteOptions, 'afterwards'>,
  client = getAdminApiClient(),
) {
  const path = `/api/v1/attendance/registers/${requireUuid(registerId, 'register_id')}`
  const body = changedFields(toWire({ ...changes, marks: changes.marks && markBodies(changes.marks) }))
  return client.patch<AttendanceRegisterDto>(path, body, { complete: { withMarksOfOthers }, afterwards })
}

/** Adds the current marks of the other students, because the service expects all marks of a register. */
export async function withMarksOfOthers({ path, body }: Parameters<Completion>[0]) {
  const { marks, ...others } = body as { marks?: ReturnType<typeof markBodies> }
  if (!marks) return body
  const changed = new Set(marks.map((mark) => mark.enrollment_id))
  const now = await getServiceClient().get<AttendanceRegisterDto>(path)
  const unchanged = now.marks.flatMap(({ enrollmentId, status }) =>
    status && !changed.has(enrollmentId) ? [{ enrollmentId, status }] : [],
  )
  return { ...others, marks: [...marks, ...markBodies(unchanged)] }
}

/** Never queued offline, because it makes the marks final, and a colleague may correct them in the meantime. */
export async function submitAttendanceRegister(registerId: Uuid, client = getAdminApiClient()) {
  const id = requireUuid(registerId, 'register_id')
  const path = `/api/v1/attendance/registers/${id}/submit`
  return client.post<AttendanceRegisterDto>(path, undefined, { skipOfflineQueue: true })
}
