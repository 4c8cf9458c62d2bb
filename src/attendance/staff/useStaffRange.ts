import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { toUtcDateKey } from '../../core/format/dates.ts'
import { isoDateDaysAgo, useStaffAttendanceRangeQuery } from '../../data/attendance/staffAttendance.ts'

/** Staff attendance of the last 90 days. */
export function useStaffRange(instituteId: Uuid | null) {
  const [{ from, to }] = useState(() => ({ from: isoDateDaysAgo(), to: toUtcDateKey() }))
  return useStaffAttendanceRangeQuery(instituteId, from, to)
}
