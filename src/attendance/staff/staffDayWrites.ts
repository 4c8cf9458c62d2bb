import { getAdminApiClient, getServiceClient } from '../../core/api/admin.ts'
import { toWire } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { Completion, WriteOptions } from '../../core/api/write.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { listStaffAttendance, type StaffAttendanceMarkDto, type StaffDayStatus } from '../../data/staffAttendance.ts'

export interface StaffDay {
  instituteId: Uuid
  date: DateKey
}

export interface StaffMark
  extends Pick<StaffAttendanceMarkDto, 'teacherId' | 'status' | 'checkIn' | 'checkOut' | 'note'> {
  /** What the screen said before. Missing: the mark counts whatever is there. */
  over?: StaffDayStatus | null
}

const DAY_PATH = '/api/v1/staff-attendance/day'

/** Names a day for the offline queue, as the paths of its writes do not. */
export const staffDayRecord = ({ instituteId, date }: StaffDay) => `staff-attendance ${instituteId} ${date}`

/** "All present" contradicts nobody who has marked an absence meanwhile. */
export const givesWay = (
  { status, over }: Pick<StaffMark, 'status' | 'over'>,
  now: StaffDayStatus | null | undefined,
) => status === 'present' && over !== undefined && Boolean(now) && now !== over

const markBodies = (marks: readonly StaffMark[]) =>
  marks.map(({ teacherId, status, checkIn, checkOut, note, over }) =>
    toWire({
      teacherId: requireUuid(teacherId, 'teacher_id'),
      over,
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

/** Takes the marks that were changed. The others of the day stay as they are, whoever has set them. */
export async function saveStaffAttendanceDay(
  { marks, afterwards, ...day }: StaffDay & { marks: readonly StaffMark[] } & Pick<WriteOptions, 'afterwards'>,
  client = getAdminApiClient(),
) {
  if (marks.length === 0) throw new Error('marks must not be empty')
  const body: StaffDayBody = { ...dayBody(day), marks: markBodies(marks) }
  return client.put(DAY_PATH, body, {
    record: staffDayRecord(day),
    complete: withWholeDay,
    afterwards,
  })
}

/** The service takes a day as a whole. */
export async function withWholeDay({ body }: Parameters<Completion>[0]): Promise<StaffDayBody> {
  const { institute_id: instituteId, date, marks } = body as StaffDayBody
  const now = await listStaffAttendance({ instituteId, date }, getServiceClient())
  const statuses = new Map(now.map(({ teacherId, status }) => [teacherId, status]))
  const own = marks
    .filter((mark) => !givesWay(mark, statuses.get(mark.teacher_id)))
    .map((mark) => ({ ...mark, over: undefined }))
  const changed = new Set(own.map(({ teacher_id }) => teacher_id))
  const unchanged = now.filter(({ teacherId }) => !changed.has(teacherId))
  return { institute_id: instituteId, date, marks: [...own, ...markBodies(unchanged)] }
}

const dayBody = ({ instituteId, date }: StaffDay) => ({ institute_id: requireUuid(instituteId, 'institute_id'), date })

/**
 * Makes the marks final that were on the screen, and no others. Never waits for a network: somebody may change the day
 * meanwhile, and the hours to reopen it would run unseen.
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

/** Goes before marks that were refused because the day was submitted: they can only be sent afterwards. */
export async function reopenStaffAttendanceDay(day: StaffDay, client = getAdminApiClient()) {
  return client.post(`${DAY_PATH}/reopen`, dayBody(day), { skipOfflineQueue: true })
}
