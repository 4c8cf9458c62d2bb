/*
 * Renders a one-line summary of a submitted day, with the heading and colour following from
 * whether it can still be edited. The individual marks are not needed, so the prop type omits them
 * and a caller can pass a day with freshly computed counts.
 */
import type { StaffAttendanceHistoryDay } from '../../data/attendance/staffAttendanceSummaries.ts'
import { editWindowText, isStaffAttendanceEditable } from './editWindow.ts'
import { staffCountsText } from './staffStatus.tsx'

/** The counts of a submitted day, and how long it can still be changed. */
export function SubmittedStrip({ day }: { day: Omit<StaffAttendanceHistoryDay, 'marks'> }) {
  const isOpen = isStaffAttendanceEditable(day.submittedAt)
  return (
    <p className={`tv-status-strip ${isOpen ? 'tv-status-strip--success' : ''}`}>
      <span className="tv-status-strip__text">
        <strong>{isOpen ? 'Attendance submitted' : 'Attendance locked'}</strong>{' '}
        <span>
          {staffCountsText(day)} · {editWindowText(day.submittedAt)}
        </span>
      </span>
    </p>
  )
}
