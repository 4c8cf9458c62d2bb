import type { Uuid } from '../../core/api/wireTypes.ts'
import { clockLabel } from '../../data/clockLabel.ts'
import type { StaffDayStatus } from '../../data/staffAttendance.ts'
import type { StaffAttendanceMarkRow } from '../../data/staffAttendanceSummaries.ts'
import { givesWay, type StaffMark } from './staffDayWrites.ts'

const USUAL_CHECK_IN = '08:15'

/** What is marked here and not saved yet, by teacher. */
export type TypedMarks = Readonly<Record<Uuid, { status: StaffDayStatus; over: StaffDayStatus | null }>>

export interface StaffDayRow extends StaffAttendanceMarkRow {
  /** Without what is typed; null without a mark. */
  savedStatus: StaffDayStatus | null
  /** Of a changed row: what its mark replaces. */
  over?: StaffDayStatus | null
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
    const later = sentLater.get(mark.teacherId)
    const own = later && !givesWay(later, mark.status) ? later : undefined
    const { checkIn, checkOut, note, status } = own ?? {}
    const times = { checkIn: clockLabel(checkIn) || null, checkOut: clockLabel(checkOut) || null }
    const saved = own ? { ...mark, status: status ?? null, ...times, note: note ?? null } : mark
    const chosen = typed[mark.teacherId]
    const isShown = chosen !== undefined && !givesWay(chosen, saved.status)
    const shown = isShown ? withStatus(saved, chosen.status) : saved
    return {
      ...shown,
      savedStatus: saved.status,
      over: isShown ? chosen.over : own?.over,
      isChanged: own !== undefined || shown.status !== mark.status,
    }
  })
}

/** What was marked here, and is missing in the day that somebody else has submitted meanwhile. */
export const refusedMarks = (submitted: readonly StaffAttendanceMarkRow[], typed: TypedMarks) =>
  Object.fromEntries(
    submitted.flatMap(({ teacherId, status }) => {
      const own = typed[teacherId]
      return own && own.status !== status && !givesWay(own, status) ? [[teacherId, own.status]] : []
    }),
  )
