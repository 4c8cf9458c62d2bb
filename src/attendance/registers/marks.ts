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

/** The status after a tap. Approved leave cannot be changed here. */
export function toggled(status: AttendanceStatus | null): AttendanceStatus {
  if (status === 'leave') return status
  return status === 'present' ? 'absent' : 'present'
}

/** "007" → "7", "00" → "00" */
const numberIn = (text: string) => text.replace(/\D/g, '').replace(/^0+(?=[1-9])/, '')

/** Matches students by name, or by roll number regardless of leading zeros. */
export function matchesRosterSearch(typed: string, name: string, roll: string | null | undefined): boolean {
  const number = numberIn(typed)
  return searchFor(typed)([name, roll]) || (number !== '' && numberIn(roll ?? '').includes(number))
}
