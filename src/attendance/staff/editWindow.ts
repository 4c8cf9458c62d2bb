import type { IsoTime } from '../../core/api/wireTypes.ts'
import { currentTime } from '../../core/timing/clock.ts'
import { MINUTE_MS } from '../../core/timing/durations.ts'

/** A submitted day can be reopened for this many hours. */
const STAFF_ATTENDANCE_EDIT_WINDOW_HOURS = 20

const WINDOW_MS = STAFF_ATTENDANCE_EDIT_WINDOW_HOURS * 60 * MINUTE_MS

/** Milliseconds since the day was submitted. NaN if that time is missing or invalid, so every comparison is false. */
const elapsedSince = (submittedAt: IsoTime | null, now: number) => now - Date.parse(submittedAt ?? '')

export function isStaffAttendanceEditable(submittedAt: IsoTime | null, now = currentTime()): boolean {
  const elapsed = elapsedSince(submittedAt, now)
  return elapsed >= 0 && elapsed <= WINDOW_MS
}

function staffAttendanceEditRemainingMs(submittedAt: IsoTime | null, now = currentTime()): number {
  return Math.max(0, WINDOW_MS - elapsedSince(submittedAt, now)) || 0
}

/** "1h 5m" */
export function formatEditRemaining(ms: number): string {
  const minutes = Math.max(0, Math.ceil(ms / MINUTE_MS))
  const [hours, rest] = [Math.floor(minutes / 60), minutes % 60]
  return [hours > 0 && `${hours}h`, (rest > 0 || hours === 0) && `${rest}m`].filter(Boolean).join(' ')
}

/** "edit for 1h 5m" */
export const editWindowText = (submittedAt: IsoTime | null) =>
  isStaffAttendanceEditable(submittedAt)
    ? `edit for ${formatEditRemaining(staffAttendanceEditRemainingMs(submittedAt))}`
    : `edit closed after ${STAFF_ATTENDANCE_EDIT_WINDOW_HOURS} hours`
