import { getAdminApiClient, getServiceClient } from '../../core/api/admin.ts'
import { readAgain } from '../../core/api/error.ts'
import { requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { isAdminApiPayload, type OfflineQueueItem } from '../../core/offline/items.ts'
import { listStaffAttendance, type StaffAttendanceMarkDto } from '../../data/staffAttendance.ts'

export interface StaffDay {
  instituteId: Uuid
  date: DateKey
}

export type StaffMark = Pick<StaffAttendanceMarkDto, 'teacherId' | 'status' | 'checkIn' | 'checkOut' | 'note'>

const DAY_PATH = '/api/v1/staff-attendance/day'

/** Names a day for the offline queue, as the paths of its writes do not. */
export const staffDayRecord = ({ instituteId, date }: StaffDay) => `staff-attendance ${instituteId} ${date}`

const markBodies = (marks: readonly StaffMark[]) =>
  marks.map(({ teacherId, status, checkIn, checkOut, note }) => ({
    teacher_id: requireUuid(teacherId, 'teacher_id'),
    status,
    check_in: checkIn || null,
    check_out: checkOut || null,
    note: note || null,
  }))

export interface StaffDayBody {
  institute_id: Uuid
  date: DateKey
  marks: ReturnType<typeof markBodies>
}

interface StaffDayMarks extends StaffDay {
  marks: readonly StaffMark[]
  /** Those that were changed here: the others are not kept while the day waits for the network. */
  changed: readonly StaffMark[]
}

/** Replaces all marks of the day. */
export async function saveStaffAttendanceDay(
  { instituteId, date, marks, changed }: StaffDayMarks,
  client = getAdminApiClient(),
) {
  if (marks.length === 0) throw new Error('marks must not be empty')
  const day = dayBody({ instituteId, date })
  return client.put(
    DAY_PATH,
    { ...day, marks: markBodies(marks) },
    { record: staffDayRecord({ instituteId, date }), queuedBody: { ...day, marks: markBodies(changed) } },
  )
}

/** A day that waited for the network names only the marks that were changed. The others go with it as they stand now. */
export async function withWholeStaffDay(
  item: OfflineQueueItem,
  client = getServiceClient(),
): Promise<OfflineQueueItem> {
  const { payload } = item
  if (!isAdminApiPayload(payload) || payload.method !== 'PUT' || payload.path !== DAY_PATH) return item
  const { institute_id: instituteId, date, marks } = payload.body as StaffDayBody
  const changed = new Set(marks.map(({ teacher_id }) => teacher_id))
  const now = await listStaffAttendance({ instituteId, date }, client)
  const others = now.filter(({ teacherId }) => !changed.has(teacherId))
  const body: StaffDayBody = { institute_id: instituteId, date, marks: [...marks, ...markBodies(others)] }
  return { ...item, payload: { ...payload, body } }
}

const dayBody = ({ instituteId, date }: StaffDay) => ({ institute_id: requireUuid(instituteId, 'institute_id'), date })

/** Never waits for a network: somebody may change the day meanwhile, and the hours to reopen it would run unseen. */
export async function submitStaffAttendanceDay(day: StaffDay, client = getAdminApiClient()) {
  const options = { record: staffDayRecord(day), skipOfflineQueue: true }
  return client.post(`${DAY_PATH}/submit`, dayBody(day), options)
}

/** Goes before marks that were refused because the day was submitted: they can only be sent afterwards. */
export async function reopenStaffAttendanceDay(day: StaffDay, client = getAdminApiClient()) {
  return client.post(`${DAY_PATH}/reopen`, dayBody(day), { skipOfflineQueue: true })
}

/**
 * The service takes a day as a whole, and a colleague may have marked others of it since it was read. So the marks that
 * were changed here go into the day as it stands now.
 */
export async function marksToSave(
  day: StaffDay,
  shown: readonly StaffMark[],
  isChanged: (mark: StaffMark) => boolean,
  client = getAdminApiClient(),
): Promise<StaffMark[]> {
  const now = await readAgain(listStaffAttendance(day, client), [])
  const stored = new Map(now.map((mark) => [mark.teacherId, mark]))
  const known = new Set(shown.map(({ teacherId }) => teacherId))
  return [
    ...shown.map((mark) => (isChanged(mark) ? mark : (stored.get(mark.teacherId) ?? mark))),
    ...now.filter(({ teacherId }) => !known.has(teacherId)),
  ]
}
