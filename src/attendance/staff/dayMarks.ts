import type { Uuid } from '../../core/api/wireTypes.ts'
import { clockLabel } from '../../data/clockLabel.ts'
import type { StaffDayStatus } from '../../data/staffAttendance.ts'
import type { StaffAttendanceMarkRow } from '../../data/staffAttendanceSummaries.ts'
import type { StaffMark } from './staffDayWrites.ts'

const USUAL_CHECK_IN = '08:15'

/** What is marked here and not saved yet, by teacher. */
export type TypedMarks = Readonly<Record<Uuid, StaffDayStatus>>

export interface StaffDayRow extends StaffAttendanceMarkRow {
  /** Null: the service has no mark. */
  savedStatus: StaffDayStatus | null
  /** Marked here and not sent yet, even if only to take back a mark that waits. */
  isChanged: boolean
}

export function withStatus<Row extends StaffAttendanceMarkRow>(row: Row, status: StaffDayStatus): Row {
  const isThere = status === 'present' || status === 'half-day'
  const times = isThere ? { checkIn: row.checkIn ?? USUAL_CHECK_IN } : { checkIn: null, checkOut: null }
  return { ...row, status, ...times }
}

interface DayMarks {
  /** As the service has them, with those still to be marked. */
  marks: readonly StaffAttendanceMarkRow[]
  /** Those that have not left this device; undefined when none of the day does. */
  waiting: readonly StaffMark[] | undefined
  typed: TypedMarks
}

/** The day as it will be once everything is saved and sent. */
export function staffDayRows({ marks, waiting, typed }: DayMarks): StaffDayRow[] {
  const sentLater = new Map(waiting?.map((mark) => [mark.teacherId, mark]))
  return marks.map((mark): StaffDayRow => {
    const row = { ...mark, savedStatus: mark.status, isChanged: false }
    const later = sentLater.get(row.teacherId)
    const own = later?.unlessMarked && mark.status ? undefined : later
    const { checkIn, checkOut, note, status } = own ?? {}
    const times = { checkIn: clockLabel(checkIn) || null, checkOut: clockLabel(checkOut) || null }
    const sent = own ? { ...row, status: status ?? null, ...times, note: note ?? null } : row
    const chosen = typed[row.teacherId]
    const shown = chosen ? withStatus(sent, chosen) : sent
    return { ...shown, isChanged: own !== undefined || shown.status !== mark.status }
  })
}
