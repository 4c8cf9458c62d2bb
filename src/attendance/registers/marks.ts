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

const digitsOf = (text: string) => text.replace(/\D/g, '')
const withoutZeros = (digits: string) => digits.replace(/^0+/, '')

/** Finds students by a part of their name, and by their number however many zeros it is written with. */
export function matchesRosterSearch(query: string, fields: readonly (string | null | undefined)[]): boolean {
  const sought = query.trim().toLowerCase()
  const texts = fields.map((field) => field?.trim().toLowerCase() ?? '').filter((text) => text !== '')
  if (texts.join(' ').includes(sought)) return true
  const typed = digitsOf(sought)
  const number = withoutZeros(typed) || typed
  return number !== '' && texts.some((text) => withoutZeros(digitsOf(text)).includes(number))
}
