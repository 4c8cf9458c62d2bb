import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { BUSY_FRESH_MS } from '../../core/query/modules.ts'
import { useAdminQuery } from '../../core/query/useAdminQuery.ts'
import { useStaffAttendanceDayQuery } from '../../data/attendance/staffAttendance.ts'
import {
  mergeStaffAttendanceRoster,
  type StaffAttendanceDaySummary,
} from '../../data/attendance/staffAttendanceSummaries.ts'
import { teacherDirectoryQuery } from '../../data/people/teachers.ts'
import { type ListRows, useListRows } from '../../shell/kit/lists/listRows.ts'
import { useWaitingWrites } from '../../shell/offline/useWaitingWrites.ts'
import { type StaffDayRow, staffDayRows, type TypedMarks } from './dayMarks.ts'
import { type StaffMark, staffDayRecord } from './staffDayWrites.ts'

interface StaffDayView {
  list: ListRows<StaffDayRow>
  /** Null until loaded. */
  day: StaffAttendanceDaySummary | null
  /** Some of the day's marks are in the offline queue. */
  isWaiting: boolean
}

const NOBODY: StaffDayRow[] = []

/** All teachers with their marks of the day, including unsaved ones. */
export function useStaffDay(instituteId: Uuid | null, date: DateKey, typed: TypedMarks): StaffDayView {
  // The newest queued write is enough: each save includes the marks still queued before it.
  const [waiting] = useWaitingWrites<{ marks: StaffMark[] }>(
    ({ record }) => instituteId !== null && record === staffDayRecord({ instituteId, date }),
  )
  const dayQuery = useStaffAttendanceDayQuery(instituteId, date)
  // Refetch often, because a teacher added today has to be marked today.
  const rosterQuery = useAdminQuery({ ...teacherDirectoryQuery(instituteId), staleTime: BUSY_FRESH_MS })
  const day = dayQuery.data?.summary ?? null
  const roster = rosterQuery.data

  const sentLater = waiting?.fields.marks
  const rows = useMemo(() => {
    if (!day || !roster) return NOBODY
    const { marks, dayStatus } = mergeStaffAttendanceRoster(day, roster)
    const isFinal = dayStatus === 'submitted'
    return staffDayRows({ marks, ...(isFinal ? { waiting: [], typed: {} } : { waiting: sentLater, typed }) })
  }, [day, roster, sentLater, typed])

  // Until the day's marks and the list of teachers have both loaded, rows or marks would be missing.
  const unread = [dayQuery, rosterQuery].find(({ data }) => data === undefined)
  const result = unread
    ? { data: undefined, error: [dayQuery, rosterQuery].find(({ error, data }) => error && !data)?.error ?? null }
    : { data: { status: rows.length > 0 ? ('ready' as const) : ('empty' as const), items: rows }, error: null }
  const refetch = () => Promise.all([dayQuery.refetch(), rosterQuery.refetch()])
  return {
    list: useListRows<StaffDayRow>({ ...result, isPlaceholderData: false, refetch }),
    day: unread ? null : day,
    isWaiting: sentLater !== undefined && day?.dayStatus !== 'submitted',
  }
}
