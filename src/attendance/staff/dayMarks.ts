import type { Uuid } from '../../core/api/wireTypes.ts'
import { isAdminApiPayload, type OfflineQueueItem } from '../../core/offline/items.ts'
import { clockLabel } from '../../data/clockLabel.ts'
import type { StaffDayStatus } from '../../data/staffAttendance.ts'
import type { StaffAttendanceMarkRow } from '../../data/staffAttendanceSummaries.ts'
import { type StaffDay, type StaffDayBody, staffDayRecord } from './staffDayWrites.ts'

const USUAL_CHECK_IN = '08:15'

/** What is marked here and not saved yet, by teacher. */
export type TypedMarks = Readonly<Record<Uuid, StaffDayStatus>>

export interface StaffDayRow extends StaffAttendanceMarkRow {
  /** Null: the service has no mark. */
  savedStatus: StaffDayStatus | null
  /** Marked here and not sent yet, even if only to take back a mark that waits. */
  isChanged: boolean
}

/** The marks of a day that wait on this device; undefined when none of it does. */
function waitingMarks(queue: readonly OfflineQueueItem[], day: StaffDay) {
  const record = staffDayRecord(day)
  // The list stands newest first.
  const latest = queue.find(({ payload }) => isAdminApiPayload(payload) && payload.record === record)
  return (latest?.payload.body as StaffDayBody | undefined)?.marks
}

export function withStatus<Row extends StaffAttendanceMarkRow>(row: Row, status: StaffDayStatus): Row {
  const isThere = status === 'present' || status === 'half-day'
  const times = isThere ? { checkIn: row.checkIn ?? USUAL_CHECK_IN } : { checkIn: null, checkOut: null }
  return { ...row, status, ...times }
}

interface DayMarks {
  day: StaffDay
  /** As the service has them, with those still to be marked. */
  marks: readonly StaffAttendanceMarkRow[]
  queue: readonly OfflineQueueItem[]
  typed: TypedMarks
}

/** The day as it will be once everything is saved and sent. */
export function staffDayRows({ day, marks, queue, typed }: DayMarks): { rows: StaffDayRow[]; isWaiting: boolean } {
  const sentLater = waitingMarks(queue, day)
  const waiting = new Map(sentLater?.map((mark) => [mark.teacher_id, mark]))
  const rows = marks.map((mark): StaffDayRow => {
    const row = { ...mark, savedStatus: mark.status, isChanged: false }
    const own = waiting.get(row.teacherId)
    const { check_in, check_out, note, status } = own ?? {}
    const times = { checkIn: clockLabel(check_in) || null, checkOut: clockLabel(check_out) || null }
    const sent = own ? { ...row, status: status ?? null, ...times, note: note ?? null } : row
    const chosen = typed[row.teacherId]
    const shown = chosen ? withStatus(sent, chosen) : sent
    return { ...shown, isChanged: own !== undefined || shown.status !== mark.status }
  })
  return { rows, isWaiting: sentLater !== undefined }
}
