import { useQueryClient } from '@tanstack/react-query'
import {
  type EnrollmentListItem,
  type EnrollmentStatus,
  enrollmentStatusLabel,
  enrollmentsQuery,
} from '../../data/academics/enrollments.ts'
import { showRow } from '../../data/showRow.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import type { ListRows } from '../../shell/kit/lists/listRows.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { enrollmentStatusBadgeTone, type StatusRow } from './statusScope.ts'
import { correctStatus, statusChoices } from './statusWrites.ts'

const COLUMNS: DataColumn<StatusRow>[] = [
  { head: 'Student', cell: (row) => <span className="tv-person-name__name">{row.studentName}</span> },
  { head: 'Roll No', cell: (row) => row.rollNo, mono: true, width: '10%' },
  { head: 'Class', cell: (row) => row.className, width: '20%' },
  { head: 'Section', cell: (row) => row.sectionLabel, width: '10%' },
  {
    head: 'Status',
    cell: ({ status }) => <Badge tone={enrollmentStatusBadgeTone(status)}>{enrollmentStatusLabel(status)}</Badge>,
    width: '16%',
    // The select next to the name shows the same status.
    phone: 'hidden',
  },
  { head: 'Change', cell: (student) => <StatusChoice student={student} />, width: '18%', phone: 'badge' },
]

const TEXTS = {
  needsInstitute: 'Select an institute to view student status.',
  forbidden: 'Access denied.',
  error: 'Failed to load enrollments.',
}

/** Each select saves on its own, so that the user can go on with the next student. */
function StatusChoice({ student }: { student: EnrollmentListItem }) {
  const { id, instituteId, studentName, status } = student
  const cache = useQueryClient()
  const { busy, write } = useWrite('enrollments')

  function change(next: EnrollmentStatus) {
    if (next === status) return
    void write(() => correctStatus(student, next), {
      done: `Status updated · ${enrollmentStatusLabel(next)}`,
      failed: 'Failed to update status',
      // Update the cached row immediately, because refetching all years is slow on a bad connection.
      close: (saved) => saved && showRow(cache, enrollmentsQuery(instituteId), id, { status: next }),
    })
  }

  return (
    <Select
      className="tv-w-sm"
      aria-label={`Status of ${studentName}`}
      value={status}
      disabled={busy}
      onChange={({ target }) => change(target.value as EnrollmentStatus)}
    >
      {optionsOf(statusChoices(status))}
    </Select>
  )
}

export const StatusList = ({ list }: { list: ListRows<StatusRow> }) => (
  <DataList
    list={list}
    things="enrollments"
    texts={TEXTS}
    empty={{ title: 'No enrollments for the selected filters.' }}
    columns={COLUMNS}
    rowHeight={48}
    cardHeight={88}
  />
)
