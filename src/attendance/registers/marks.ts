import { searchFor } from '../../core/format/searchText.ts'
import type { AttendanceStatus } from '../../data/attendance/attendance.ts'

export interface MarkSummary {
  total: number
  present: number
  absent: number
  leave: number
  unmarked: number
}

export function summarizeAttendanceMarks(marks: readonly { status: AttendanceStatus | null }[]): MarkSummary {
  const count = (wanted: AttendanceStatus | null) => marks.filter(({ status }) => status === wanted).length
  return {
    total: marks.length,
    present: count('present'),
    absent: count('absent'),
    leave: count('leave'),
    unmarked: count(null),
  }
}

/** Returns the status after a tap on a student. Approved leave stays unchanged. */
export function toggled(status: AttendanceStatus | null): AttendanceStatus {
  if (status === 'leave') return status
  return status === 'present' ? 'absent' : 'present'
}

/** "007" → "7", "00" → "00" */
const numberIn = (text: string) => text.replace(/\D/g, '').replace(/^0+(?=[1-9])/, '')

/** Whether the search text matches a student's name, or the roll number regardless of leading zeros. */
export function matchesRosterSearch(typed: string, name: string, roll: string | null | undefined): boolean {
  const number = numberIn(typed)
  return searchFor(typed)([name, roll]) || (number !== '' && numberIn(roll ?? '').includes(number))
}
