import { memo, useMemo } from 'react'
import { type EnrollmentListItem, enrollmentStatusLabel } from '../../data/enrollments.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { type DataColumn, DataTable } from '../../shell/kit/DataTable.tsx'
import { enrollmentStatusTone } from './roster.ts'
import './enrollments.css'

const columns: DataColumn<EnrollmentListItem>[] = [
  { head: 'Roll', cell: (row) => row.rollNo, mono: true, width: '8%', phone: 'line' },
  {
    head: 'Student',
    cell: (row) => <span className="tv-person-name__name">{row.studentName}</span>,
    phone: 'title',
  },
  { head: 'Class', cell: (row) => row.classLabel, width: '12%' },
  { head: 'Section', cell: (row) => row.sectionLabel, width: '10.5%' },
  {
    head: 'Status',
    cell: ({ status }) => <Badge tone={enrollmentStatusTone(status)}>{enrollmentStatusLabel(status)}</Badge>,
    width: '18.5%',
    phone: 'badge',
  },
  { head: 'Enrolled', cell: (row) => row.enrolledOn, width: '14.5%' },
]

const editColumn = (onEdit: (enrollment: EnrollmentListItem) => void): DataColumn<EnrollmentListItem> => ({
  head: 'Actions',
  cell: (row) => (
    <Button type="button" size="sm" aria-label={`Edit ${row.studentName}`} onClick={() => onEdit(row)}>
      Edit
    </Button>
  ),
  align: 'right',
  width: '12%',
  phone: 'badge',
})

interface RosterTableProps {
  rows: EnrollmentListItem[]
  /** Absent where nothing may be changed. */
  onEdit?: (enrollment: EnrollmentListItem) => void
}

/** Drawn anew only when its rows change: the page around it is, at every letter of a search. */
export const RosterTable = memo(({ rows, onEdit }: RosterTableProps) => {
  const shownColumns = useMemo(() => (onEdit ? [...columns, editColumn(onEdit)] : columns), [onEdit])
  return (
    <div className="tv-roster">
      <DataTable label="Section rosters" rows={rows} columns={shownColumns} rowHeight={40} cardHeight={94} />
    </div>
  )
})
