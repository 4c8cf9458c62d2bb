import type { StaffDayStatus } from '../../data/attendance/staffAttendance.ts'
import type { StaffAttendanceDaySummary } from '../../data/attendance/staffAttendanceSummaries.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { StatusBadge, type StatusBadges } from '../../shell/kit/StatusBadge.tsx'

export const STAFF_STATUSES: StatusBadges<StaffDayStatus> = {
  present: { label: 'Present', tone: 'success' },
  absent: { label: 'Absent', tone: 'danger' },
  'half-day': { label: 'Half day', tone: 'warning' },
  leave: { label: 'Leave', tone: 'info' },
  late: { label: 'Late', tone: 'warning' },
}

export const UNMARKED_LABEL = 'Mark…'

export function StaffStatusBadge({ status }: { status: StaffDayStatus | null }) {
  return status ? <StatusBadge badges={STAFF_STATUSES} status={status} /> : <Badge>{UNMARKED_LABEL}</Badge>
}

type Counts = Pick<StaffAttendanceDaySummary, 'present' | 'absent' | 'halfDay' | 'leave' | 'late'>

/** "9 present · 1 absent · 0 half day · 1 leave" */
export const staffCountsText = ({ present, absent, halfDay, leave, late }: Counts) =>
  `${present} present · ${absent} absent · ${halfDay} half day · ${leave} leave${late > 0 ? ` · ${late} late (legacy)` : ''}`

export const STAFF_ATTENDANCE_TEXTS = {
  loading: 'Loading teacher attendance…',
  needsInstitute: 'Select an institute to load teacher attendance.',
  forbidden: 'You do not have access to teacher attendance for this institute.',
  error: 'Failed to load teacher attendance.',
}
