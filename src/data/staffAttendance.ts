import type { ClockTime, IsoTime, Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'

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
  /** The same on all marks of the day, like `submittedAt`. */
  dayStatus: 'draft' | 'submitted'
  submittedAt: IsoTime | null
}
