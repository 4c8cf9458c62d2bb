import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { ClockTime, IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { type DateKey, daysBefore, toUtcDateKey } from '../../core/format/dates.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { type AdminQuery, adminQueryHook, instituteEnabled } from '../../core/query/useAdminQuery.ts'
import { type AdminLoadResult, loadForInstitute } from '../loading.ts'
import { loadTeacherLookup } from '../people/teachers.ts'
import {
  type StaffAttendanceDaySummary,
  type StaffAttendanceHistoryDay,
  type StaffAttendanceOverviewRow,
  staffAttendanceHistory,
  staffAttendanceOverview,
  summarizeStaffAttendanceDay,
} from './staffAttendanceSummaries.ts'

/** "late" occurs in old records only. */
export type StaffDayStatus = 'present' | 'absent' | 'half-day' | 'leave' | 'late'

/** One teacher on one day. */
export interface StaffAttendanceMarkDto {
  id: Uuid
  teacherId: Uuid
  attendanceDate: DateKey
  status: StaffDayStatus | null
  checkIn: ClockTime | null
  checkOut: ClockTime | null
  note: string | null
  /**
   * Whether the whole day's attendance is submitted. All marks of a day have the same `dayStatus` and `submittedAt`.
   */
  dayStatus: 'draft' | 'submitted'
  submittedAt: IsoTime | null
}

interface StaffAttendanceFilter {
  instituteId: Uuid
  date?: DateKey
  teacherId?: Uuid
  dayStatus?: StaffAttendanceMarkDto['dayStatus']
  from?: DateKey
  to?: DateKey
}

export async function listStaffAttendance(filter: StaffAttendanceFilter, client = getAdminApiClient()) {
  const { instituteId, date, teacherId: teacher_id, dayStatus: day_status, from, to } = filter
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<StaffAttendanceMarkDto[]>(
    withQuery('/api/v1/staff-attendance', { institute_id, date, teacher_id, day_status, from, to }),
  )
}

/** Returns the day that is `days` days before today, in UTC. */
export const isoDateDaysAgo = (days = 90): DateKey => daysBefore(toUtcDateKey(), days)

/** A day without marks has a summary too, because the register shows it before the first mark is entered. */
type StaffAttendanceDayResult = AdminLoadResult<
  { summary: StaffAttendanceDaySummary },
  { summary: StaffAttendanceDaySummary | null }
>
type StaffAttendanceRangeResult = AdminLoadResult<{
  overview: StaffAttendanceOverviewRow[]
  history: StaffAttendanceHistoryDay[]
}>

export async function loadStaffAttendanceDay(
  instituteId: Uuid | null,
  date: DateKey,
): Promise<StaffAttendanceDayResult> {
  const load = async (id: Uuid) => {
    const [records, teachersById] = await Promise.all([
      listStaffAttendance({ instituteId: id, date }),
      loadTeacherLookup(id),
    ])
    return { summary: summarizeStaffAttendanceDay(records, teachersById, date) }
  }
  const result = await loadForInstitute(instituteId, { summary: null }, load, 'Failed to load staff attendance')
  return result.summary?.total === 0 ? { ...result, status: 'empty' } : result
}

export async function loadStaffAttendanceRange(
  instituteId: Uuid | null,
  { from = isoDateDaysAgo(), to = toUtcDateKey() }: { from?: DateKey; to?: DateKey } = {},
): Promise<StaffAttendanceRangeResult> {
  const load = async (id: Uuid) => {
    const [records, teachersById] = await Promise.all([
      listStaffAttendance({ instituteId: id, dayStatus: 'submitted', from, to }),
      loadTeacherLookup(id),
    ])
    const overview = staffAttendanceOverview(records, teachersById)
    return overview.length > 0 ? { overview, history: staffAttendanceHistory(records, teachersById) } : null
  }
  return loadForInstitute(instituteId, { overview: [], history: [] }, load, 'Failed to load staff attendance')
}

export const staffAttendanceDayQuery = (
  instituteId: Uuid | null,
  date: DateKey,
  enabled = true,
): AdminQuery<StaffAttendanceDayResult> => ({
  queryKey: adminQueryKeys.teacherAttendance(instituteId, { kind: 'day', attendanceDate: date }),
  queryFn: () => loadStaffAttendanceDay(instituteId, date),
  enabled: instituteEnabled(instituteId, enabled) && date !== '',
})

export const staffAttendanceRangeQuery = (
  instituteId: Uuid | null,
  from: DateKey,
  to: DateKey,
  enabled = true,
): AdminQuery<StaffAttendanceRangeResult> => ({
  queryKey: adminQueryKeys.teacherAttendance(instituteId, { kind: 'range', fromDate: from, toDate: to }),
  queryFn: () => loadStaffAttendanceRange(instituteId, { from, to }),
  enabled: instituteEnabled(instituteId, enabled) && from !== '' && to !== '',
})

export const useStaffAttendanceDayQuery = adminQueryHook(staffAttendanceDayQuery)
export const useStaffAttendanceRangeQuery = adminQueryHook(staffAttendanceRangeQuery)
