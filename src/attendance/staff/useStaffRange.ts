import type { Uuid } from '../../core/api/wireTypes.ts'
import { isoDateDaysAgo, useStaffAttendanceRangeQuery } from '../../data/attendance/staffAttendance.ts'
import { useUtcToday } from '../../shell/useClock.ts'

/** Staff attendance of the last 90 days. */
export function useStaffRange(instituteId: Uuid | null) {
  const today = useUtcToday()
  return useStaffAttendanceRangeQuery(instituteId, isoDateDaysAgo(), today)
}
