/*
 * Shows one row per teacher with the attendance percentage and the counts of late, half, leave and
 * absent days. The range query supplies the rows, and the search and department narrow the table
 * through `filterOverview`. The totals in the header are taken from the unfiltered rows, so they
 * do not move while the user searches. Tapping a row stores that row in state, and the dialog
 * shows its dates without a request of its own.
 */
import { useCallback, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { StaffAttendanceOverviewRow } from '../../data/attendance/staffAttendanceSummaries.ts'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { filterOverview, overviewTotals } from './staffOverview.ts'
import { STAFF_ATTENDANCE_TEXTS } from './staffStatus.tsx'
import { TeacherExceptionsDialog } from './TeacherExceptionsDialog.tsx'
import { useStaffRange } from './useStaffRange.ts'

/**
 * Both limits are inclusive: 90 gives success, 89 and 80 give warning, and 79 gives danger.
 */
const toneOf = (percent: number) => (percent >= 90 ? 'success' : percent >= 80 ? 'warning' : 'danger')

const columns: DataColumn<StaffAttendanceOverviewRow>[] = [
  {
    head: 'Teacher',
    cell: ({ name, dept }) => (
      <div className="tv-staff-name">
        <strong className="tv-truncate">{name}</strong>
        <span className="tv-truncate tv-muted tv-text-tiny">{dept}</span>
      </div>
    ),
    width: '34%',
  },
  {
    head: '%',
    cell: ({ attendancePct }) => (
      <strong className={`tv-${toneOf(attendancePct)}-text tv-number`}>{attendancePct}%</strong>
    ),
    align: 'right',
    phone: 'badge',
  },
  { head: 'Late', cell: ({ late }) => late, align: 'right', phone: 'hidden' },
  { head: 'Half', cell: ({ half }) => half, align: 'right' },
  { head: 'Leave', cell: ({ leave }) => leave, align: 'right' },
  { head: 'Absent', cell: ({ absent }) => absent, align: 'right' },
]

interface StaffOverviewProps {
  instituteId: Uuid | null
  search: string
  department: string
}

/** Attendance of each teacher over the last 90 days. */
export function StaffOverview({ instituteId, search, department }: StaffOverviewProps) {
  const query = useStaffRange(instituteId)
  // Holds the row itself and not an id, so the dialog stays open even if the filter no longer
  // includes that teacher. Null means closed.
  const [open, setOpen] = useState<StaffAttendanceOverviewRow | null>(null)
  // Gets a new identity only when the search or the department changes, so `useListRows` is not
  // handed a different function at each render.
  const shown = useCallback(
    (rows: StaffAttendanceOverviewRow[]) => filterOverview(rows, search, department),
    [search, department],
  )
  // Undefined until the query has data. The header then leaves the totals out instead of showing
  // figures computed from an empty list.
  const all = query.data?.overview
  // The overview is one part of the query result and is moved to `items`, where the list reads its
  // rows. `shown` then applies the filter.
  const list = useListRows({ ...query, data: query.data && { ...query.data, items: query.data.overview } }, shown)
  const { avgPct, lates, absents, leaves } = overviewTotals(all ?? [])
  return (
    <>
      <CardHeader
        title="Teacher overview"
        hint="One row per teacher — tap a row for leave, absent, late & half-day dates"
        action={
          all && (
            <span className="tv-text-small tv-number">
              <strong>Avg {avgPct}%</strong> · {lates} late or half · {absents} absent · {leaves} leave
            </span>
          )
        }
      />
      <DataList
        list={list}
        things="teachers"
        texts={{ ...STAFF_ATTENDANCE_TEXTS, loading: 'Loading overview…' }}
        columns={columns}
        rowHeight={48}
        cardHeight={102}
        onOpen={setOpen}
        empty={{ title: 'No teachers match. Submit daily attendance to build the overview.' }}
      />
      {open && <TeacherExceptionsDialog teacher={open} onClose={() => setOpen(null)} />}
    </>
  )
}
