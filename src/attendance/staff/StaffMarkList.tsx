/*
 * Renders the teachers of one day as a table with status and check-in time. The same table serves
 * editing and reading: with `onMark` the status cell is a picker, without it a badge. The
 * component is generic over the row type, so a caller that passes richer rows gets those fields
 * back in `onMark`.
 */
import { useMemo } from 'react'
import type { StaffDayStatus } from '../../data/attendance/staffAttendance.ts'
import type { StaffAttendanceMarkRow } from '../../data/attendance/staffAttendanceSummaries.ts'
import { type DataColumn, DataTable } from '../../shell/kit/lists/DataTable.tsx'
import { StatusPicker } from './StatusPicker.tsx'
import { StaffStatusBadge } from './staffStatus.tsx'

interface StaffMarkListProps<Row extends StaffAttendanceMarkRow> {
  rows: readonly Row[]
  /** If missing, the marks are read-only. */
  onMark?: (row: Row, status: StaffDayStatus) => void
}

function columnsFor<Row extends StaffAttendanceMarkRow>(onMark: StaffMarkListProps<Row>['onMark']): DataColumn<Row>[] {
  return [
    {
      head: 'Teacher',
      cell: ({ teacherName, subject }) => (
        <div className="tv-staff-name">
          <strong className="tv-truncate">{teacherName}</strong>
          <span className="tv-truncate tv-muted tv-text-tiny">{subject || '—'}</span>
        </div>
      ),
    },
    {
      head: 'Status',
      // The picker reports just the new status, and this closure adds the row it belongs to.
      cell: (row) =>
        onMark ? (
          <StatusPicker name={row.teacherName} status={row.status} onPick={(status) => onMark(row, status)} />
        ) : (
          <StaffStatusBadge status={row.status} />
        ),
      width: '12rem',
      phone: 'badge',
    },
    { head: 'Check in', cell: ({ checkIn }) => checkIn ?? '—', mono: true, width: '22%', phone: 'hidden' },
  ]
}

export function StaffMarkList<Row extends StaffAttendanceMarkRow>({ rows, onMark }: StaffMarkListProps<Row>) {
  // The columns are rebuilt whenever `onMark` is a different function, so a caller should pass a
  // stable one, as `StaffDayRegister` does with `useCallback`.
  const columns = useMemo(() => columnsFor(onMark), [onMark])
  // Use the teacher's id as the row id, because a mark has no stable id until it is first saved.
  const lines = useMemo(() => rows.map((row) => ({ ...row, id: row.teacherId })), [rows])
  return <DataTable label="Teachers" rows={lines} columns={columns} rowHeight={48} cardHeight={58} />
}
