import type { Uuid } from '../../core/api/wireTypes.ts'
import type { StaffDayStatus } from '../../data/attendance/staffAttendance.ts'
import type { StaffAttendanceMarkRow } from '../../data/attendance/staffAttendanceSummaries.ts'
import { clockLabel } from '../../data/clockLabel.ts'
import { type StaffMark, yieldsToColleague } from './staffDayWrites.ts'

const USUAL_CHECK_IN = '08:15'

/** Unsaved marks by teacher id. */
export type TypedMarks = Readonly<Record<Uuid, { status: StaffDayStatus; previous: StaffDayStatus | null }>>

export interface StaffDayRow extends StaffAttendanceMarkRow {
  /** The status without unsaved changes; null if not marked. */
  savedStatus: StaffDayStatus | null
  /** The status that a changed mark replaces. */
  previous?: StaffDayStatus | null
  /** Whether the mark still has to be sent, even if it only undoes a mark in the offline queue. */
  isChanged: boolean
}

export function withStatus<Row extends StaffAttendanceMarkRow>(row: Row, status: StaffDayStatus): Row {
  const isThere = status === 'present' || status === 'half-day'
  const times = isThere ? { checkIn: row.checkIn ?? USUAL_CHECK_IN } : { checkIn: null, checkOut: null }
  return { ...row, status, ...times }
}

interface DayMarks {
  /** The stored marks, with a row for each teacher not marked yet. */
  marks: readonly StaffAttendanceMarkRow[]
  /** The day's marks in the offline queue; undefined if there are none. */
  waiting: readonly StaffMark[] | undefined
  typed: TypedMarks
}

/** Returns the day's rows with the marks from the offline queue and the unsaved marks applied. */
export function staffDayRows({ marks, waiting, typed }: DayMarks): StaffDayRow[] {
  const sentLater = new Map(waiting?.map((mark) => [mark.teacherId, mark]))
  return marks.map((mark): StaffDayRow => {
    const later = sentLater.get(mark.teacherId)
    const own = later && !yieldsToColleague(later, mark.status) ? later : undefined
    const { checkIn, checkOut, note, status } = own ?? {}
    const times = { checkIn: clockLabel(checkIn) || null, checkOut: clockLabel(checkOut) || null }
    const saved = own ? { ...mark, status: status ?? null, ...times, note: note ?? null } : mark
    const chosen = typed[mark.teacherId]
    const isShown = chosen !== undefined && !yieldsToColleague(chosen, saved.status)
    const shown = isShown ? withStatus(saved, chosen.status) : saved
    return {
      ...shown,
      savedStatus: saved.status,
      previous: isShown ? chosen.previous : own?.previous,
      isChanged: own !== undefined || shown.status !== mark.status,
    }
  })
}

/** Unsaved marks that are missing from the day because a colleague submitted it first. */
export const refusedMarks = (submitted: readonly StaffAttendanceMarkRow[], typed: TypedMarks) =>
  Object.fromEntries(
    submitted.flatMap(({ teacherId, status }) => {
      const own = typed[teacherId]
      return own && own.status !== status && !yieldsToColleague(own, status) ? [[teacherId, own.status]] : []
    }),
  )
