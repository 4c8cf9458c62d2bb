import { getAdminApiClient } from '../../core/api/admin.ts'
import { readAgain } from '../../core/api/error.ts'
import { requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { listStaffAttendance, type StaffAttendanceMarkDto } from '../../data/staffAttendance.ts'

export interface StaffDay {
  instituteId: Uuid
  date: DateKey
}

export type StaffMark = Pick<StaffAttendanceMarkDto, 'teacherId' | 'status' | 'checkIn' | 'checkOut' | 'note'>

/** Names a day for the offline queue, as the paths of its writes do not. */
export const staffDayRecord = ({ instituteId, date }: StaffDay) => `staff-attendance ${instituteId} ${date}`

/** Replaces all marks of the day. */
export async function saveStaffAttendanceDay(
  { instituteId, date, marks }: StaffDay & { marks: readonly StaffMark[] },
  client = getAdminApiClient(),
) {
  if (marks.length === 0) throw new Error('marks must not be empty')
  const body = {
    institute_id: requireUuid(instituteId, 'institute_id'),
    date,
    marks: marks.map(({ teacherId, status, checkIn, checkOut, note }) => ({
      teacher_id: requireUuid(teacherId, 'teacher_id'),
      status,
      check_in: checkIn || null,
      check_out: checkOut || null,
      note: note || null,
    })),
  }
  return client.put('/api/v1/staff-attendance/day', body, { record: staffDayRecord({ instituteId, date }) })
}

const dayBody = ({ instituteId, date }: StaffDay) => ({ institute_id: requireUuid(instituteId, 'institute_id'), date })

/** Never waits for a network: somebody may change the day meanwhile, and the hours to reopen it would run unseen. */
export async function submitStaffAttendanceDay(day: StaffDay, client = getAdminApiClient()) {
  const options = { record: staffDayRecord(day), skipOfflineQueue: true }
  return client.post('/api/v1/staff-attendance/day/submit', dayBody(day), options)
}

/** Goes before marks that were refused because the day was submitted: they can only be sent afterwards. */
export async function reopenStaffAttendanceDay(day: StaffDay, client = getAdminApiClient()) {
  return client.post('/api/v1/staff-attendance/day/reopen', dayBody(day), { skipOfflineQueue: true })
}

/**
 * The service takes a day as a whole, and a colleague may have marked others of it since it was read. So the marks that
 * were changed here go into the day as it stands now; without network, into the day as it was shown.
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
