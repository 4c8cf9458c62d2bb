/*
 * Shows one submitted day with its counts and the mark of each teacher. A single check of the
 * submit time decides both the badge and whether the edit button is offered, so the two agree. The
 * marks are read-only because `StaffMarkList` gets no `onMark`. Editing does not happen here: the
 * day is reopened first, and the parent then decides through `onEdit` what to show.
 */
import type { Uuid } from '../../core/api/wireTypes.ts'
import { shortMoment } from '../../core/format/dateFormat.ts'
import { formatDayLabel } from '../../core/format/dates.ts'
import type { StaffAttendanceHistoryDay } from '../../data/attendance/staffAttendanceSummaries.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { BackToList } from '../../shell/links/BackToList.tsx'
import { isStaffAttendanceEditable } from './editWindow.ts'
import { StaffMarkList } from './StaffMarkList.tsx'
import { SubmittedStrip } from './SubmittedStrip.tsx'
import { useStaffDayWrites } from './useStaffDayWrites.ts'

interface StaffHistoryDayProps {
  instituteId: Uuid
  day: StaffAttendanceHistoryDay
  /** Called once the day has been reopened. */
  onEdit: () => void
}

/** Returns the marks with "present" last, because users open a past day to see who was away. */
const awayFirst = (marks: StaffAttendanceHistoryDay['marks']) =>
  marks.toSorted(
    (a, b) =>
      Number(a.status === 'present') - Number(b.status === 'present') || a.teacherName.localeCompare(b.teacherName),
  )

/**
 * The marks are sorted into a copy, so the query data keeps its order. Teachers with any status
 * other than 'present' come first, by name within each group: an absent teacher under Z stands
 * before a present one under A.
 */
export function StaffHistoryDay({ instituteId, day, onEdit }: StaffHistoryDayProps) {
  const { busy, reopen } = useStaffDayWrites()
  const { date, submittedAt, marks } = day
  const label = formatDayLabel(date)
  const isOpen = isStaffAttendanceEditable(submittedAt)

  // `onEdit` is called only if `reopen` reports success; otherwise the user stays on this day.
  async function edit() {
    if (await reopen({ instituteId, date }, submittedAt, `Opened ${label} for editing`)) onEdit()
  }

  return (
    <>
      <CardHeader
        title={
          <span className="tv-row">
            {label}
            <Badge tone={isOpen ? 'success' : 'neutral'}>{isOpen ? 'Editable' : 'Locked'}</Badge>
          </span>
        }
        hint={submittedAt ? `Submitted ${shortMoment(submittedAt)}` : 'Submitted register'}
        action={
          <>
            <BackToList to="/teacher-attendance" search={{ view: 'history' }}>
              Back
            </BackToList>
            {isOpen && (
              <Button type="button" variant="primary" loading={busy} onClick={() => void edit()}>
                Edit attendance
              </Button>
            )}
          </>
        }
      />
      <SubmittedStrip day={day} />
      <StaffMarkList rows={awayFirst(marks)} />
    </>
  )
}
