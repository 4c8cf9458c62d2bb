import { getAdminApiClient, getServiceClient } from '../../core/api/admin.ts'
import { toWire } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { Completion, WriteOptions } from '../../core/api/write.ts'
import type { DateKey } from '../../core/format/dates.ts'
import {
  listStaffAttendance,
  type StaffAttendanceMarkDto,
  type StaffDayStatus,
} from '../../data/attendance/staffAttendance.ts'

export interface StaffDay {
  instituteId: Uuid
  date: DateKey
}

export interface StaffMark
  extends Pick<StaffAttendanceMarkDto, 'teacherId' | 'status' | 'checkIn' | 'checkOut' | 'note'> {
  /** The status shown when this mark was set. If undefined, the mark overrides any stored status. */
  previous?: StaffDayStatus | null
}

const DAY_PATH = '/api/v1/staff-attendance/day'

/** Identifies a day in the offline queue, because all days share one path. */
export const staffDayRecord = ({ instituteId, date }: StaffDay) => `staff-attendance ${instituteId} ${date}`

/**
 * Returns whether a "present" mark gives way to the current status, because a colleague has set that status in the
 * meantime. So "All present" does not override a colleague's absence.
 */
export const yieldsToColleague = (
  { status, previous }: Pick<StaffMark, 'status' | 'previous'>,
  now: StaffDayStatus | null | undefined,
) => status === 'present' && previous !== undefined && Boolean(now) && now !== previous

const markBodies = (marks: readonly StaffMark[]) =>
  marks.map(({ teacherId, status, checkIn, checkOut, note, previous }) =>
    toWire({
      teacherId: requireUuid(teacherId, 'teacher_id'),
      previous,
      status,
      checkIn: checkIn || null,
      checkOut: checkOut || null,
      note: note || null,
    }),
  )

interface StaffDayBody {
  institute_id: Uuid
  date: DateKey
  marks: ReturnType<typeof markBodies>
}

/** Pass only the changed marks. `complete` adds the current marks of the other teachers. */
export async function saveStaffAttendanceDay(
  { marks, afterwards, ...day }: StaffDay & { marks: readonly StaffMark[] } & Pick<WriteOptions, 'afterwards'>,
  client = getAdminApiClient(),
) {
  if (marks.length === 0) throw new Error('marks must not be empty')
  const body: StaffDayBody = { ...dayBody(day), marks: markBodies(marks) }
  return client.put(DAY_PATH, body, {
    record: staffDayRecord(day),
    complete: { withWholeDay },
    afterwards,
  })
}

/** Adds the current marks of the other teachers, because the service expects all marks of the day. */
export async function withWholeDay({ body }: Parameters<Completion>[0]): Promise<StaffDayBody> {
  const { institute_id: instituteId, date, marks } = body as StaffDayBody
  const now = await listStaffAttendance({ instituteId, date }, getServiceClient())
  const statuses = new Map(now.map(({ teacherId, status }) => [teacherId, status]))
  const own = marks
    .filter((mark) => !yieldsToColleague(mark, statuses.get(mark.teacher_id)))
    .map((mark) => ({ ...mark, previous: undefined }))
  const changed = new Set(own.map(({ teacher_id }) => teacher_id))
  const unchanged = now.filter(({ teacherId }) => !changed.has(teacherId))
  return { institute_id: instituteId, date, marks: [...own, ...markBodies(unchanged)] }
}

const dayBody = ({ instituteId, date }: StaffDay) => ({ institute_id: requireUuid(instituteId, 'institute_id'), date })

/**
 * Submits the day only if its stored marks are those on the screen. Never queued offline: the marks could change in the
 * meantime, and the time for reopening the day would run out unnoticed.
 */
export async function submitStaffAttendanceDay(
  { shown, ...day }: StaffDay & { shown: readonly StaffMark[] },
  client = getAdminApiClient(),
) {
  const now = await listStaffAttendance(day, getServiceClient())
  const isSeen = now.every(({ teacherId, status }) =>
    shown.some((mark) => mark.teacherId === teacherId && mark.status === status),
  )
  if (!isSeen) throw new Error('Someone else has changed some marks. Check them and submit again.')
  const options = { record: staffDayRecord(day), skipOfflineQueue: true }
  return client.post(`${DAY_PATH}/submit`, dayBody(day), options)
}

/** Makes a submitted day editable again. Marks refused because the day was submitted can then be sent again. */
export async function reopenStaffAttendanceDay(day: StaffDay, client = getAdminApiClient()) {
  return client.post(`${DAY_PATH}/reopen`, dayBody(day), { skipOfflineQueue: true })
}
