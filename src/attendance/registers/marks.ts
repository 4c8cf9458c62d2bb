import { searchFor } from '../../core/format/searchText.ts'
import type { AttendanceStatus } from '../../data/attendance.ts'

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

/** What a tap makes of a mark. An approved leave is nobody's to change here. */
export function toggled(status: AttendanceStatus | null): AttendanceStatus {
  if (status === 'leave') return status
  return status === 'present' ? 'absent' : 'present'
}

/** "007" → "7", "00" → "00" */
const numberIn = (text: string) => text.replace(/\D/g, '').replace(/^0+(?=[1-9])/, '')

/** Finds students by their name, and by their number however many zeros it is written with. */
export function matchesRosterSearch(typed: string, name: string, roll: string | null | undefined): boolean {
  const number = numberIn(typed)
  return searchFor(typed)([name, roll]) || (number !== '' && numberIn(roll ?? '').includes(number))
}
