/*
 * Shows the dates on which one teacher was not fully present, grouped by status. Everything comes
 * from the overview row passed as `teacher`, so opening the dialog loads nothing. Statuses without
 * dates get no section, and a teacher without exceptions gets a sentence saying so.
 */
import { counted } from '../../core/format/counted.ts'
import { formatDayLabel } from '../../core/format/dates.ts'
import type { StaffAttendanceOverviewRow } from '../../data/attendance/staffAttendanceSummaries.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Modal } from '../../shell/kit/panels/Modal.tsx'
import { STAFF_STATUSES } from './staffStatus.tsx'

/**
 * The order here is the order of the sections on screen. An exception whose status is not in this
 * list would be counted in the line above the sections but appear in none of them.
 */
const GROUPS = ['leave', 'absent', 'late', 'half-day'] as const

interface TeacherExceptionsDialogProps {
  teacher: StaffAttendanceOverviewRow
  onClose: () => void
}

/** Lists the days on which a teacher was absent, late, on leave or present for half a day. */
export function TeacherExceptionsDialog({ teacher, onClose }: TeacherExceptionsDialogProps) {
  const { name, dept, attendancePct, days, exceptions } = teacher
  // Filtering keeps the order of `exceptions` within each group. Entries of leave, late and leave
  // give a leave group of 2, a late group of 1 and two empty groups, which are skipped when
  // rendering.
  const groups = GROUPS.map((status) => ({ status, found: exceptions.filter((entry) => entry.status === status) }))
  return (
    <Modal
      open
      size="md"
      title={name || 'Teacher'}
      subtitle={`${dept} · ${attendancePct}% attendance · ${counted(days, 'day')}`}
      onClose={onClose}
      footer={
        <Button type="button" onClick={onClose}>
          Close
        </Button>
      }
    >
      <p className="tv-text-small tv-muted">
        {exceptions.length === 0
          ? 'No leaves, absents, lates, or half days on submitted days.'
          : `Showing exception dates only (presents are hidden) · ${counted(exceptions.length, 'day')}`}
      </p>
      {groups
        .filter(({ found }) => found.length > 0)
        .map(({ status, found }) => (
          <section key={status} className="tv-stack tv-stack--tight">
            <div>
              <Badge tone={STAFF_STATUSES[status].tone}>
                {STAFF_STATUSES[status].label} · {found.length}
              </Badge>
            </div>
            <ul className="tv-stack tv-stack--tight tv-text-small">
              {found.map(({ date, note }) => (
                <li key={date}>
                  {formatDayLabel(date)}
                  {note && <span className="tv-muted"> · {note}</span>}
                </li>
              ))}
            </ul>
          </section>
        ))}
    </Modal>
  )
}
