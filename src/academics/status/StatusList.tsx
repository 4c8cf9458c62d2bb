import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import {
  type EnrollmentListItem,
  type EnrollmentStatus,
  enrollmentStatusLabel,
  enrollmentsQuery,
} from '../../data/enrollments.ts'
import type { AdminListResult } from '../../data/loading.ts'
import { ENROLLMENT_STATUS_OPTIONS } from '../../people/enrollments/roster.ts'
import { updateEnrollment } from '../../people/enrollmentWrites.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { DataList } from '../../shell/kit/DataList.tsx'
import type { DataColumn } from '../../shell/kit/DataTable.tsx'
import type { ListRows } from '../../shell/kit/listRows.ts'
import { optionsOf } from '../../shell/kit/optionsOf.tsx'
import { Select } from '../../shell/kit/Select.tsx'
import { useWrite } from '../../shell/useWrite.ts'
import { enrollmentStatusBadgeTone } from './statusScope.ts'

const COLUMNS: DataColumn<EnrollmentListItem>[] = [
  { head: 'Student', cell: (row) => <span className="tv-person-name__name">{row.studentName}</span> },
  { head: 'Roll No', cell: (row) => row.rollNo, mono: true, width: '12%' },
  { head: 'Class', cell: (row) => row.classLabel, width: '14%' },
  { head: 'Section', cell: (row) => row.sectionLabel, width: '12%' },
  {
    head: 'Status',
    cell: ({ status }) => <Badge tone={enrollmentStatusBadgeTone(status)}>{enrollmentStatusLabel(status)}</Badge>,
    width: '16%',
    // The choice beside the name says the same.
    phone: 'hidden',
  },
]

const TEXTS = {
  needsInstitute: 'Select an institute to view student status.',
  forbidden: 'Access denied.',
  error: 'Failed to load enrollments.',
}

const changeColumn = (
  onChange: (row: EnrollmentListItem, status: EnrollmentStatus) => void,
  changingId: Uuid | null,
): DataColumn<EnrollmentListItem> => ({
  head: 'Change',
  cell: (row) => (
    <Select
      className="tv-w-sm"
      aria-label={`Status of ${row.studentName}`}
      value={row.status}
      disabled={row.id === changingId}
      onChange={({ target }) => onChange(row, target.value as EnrollmentStatus)}
    >
      {optionsOf(ENROLLMENT_STATUS_OPTIONS)}
    </Select>
  ),
  width: '18%',
  phone: 'badge',
})

export function StatusList({ list }: { list: ListRows<EnrollmentListItem> }) {
  const cache = useQueryClient()
  const { busy, write } = useWrite('enrollments')
  const [changingId, setChangingId] = useState<Uuid | null>(null)

  function change({ id, instituteId, status: before }: EnrollmentListItem, status: EnrollmentStatus) {
    if (busy || status === before) return
    setChangingId(id)
    void write(() => updateEnrollment(id, { status }), {
      done: `Status updated · ${enrollmentStatusLabel(status)}`,
      failed: 'Failed to update status',
      // Shown at once: to read all years again takes a while on a bad line.
      close: (saved) =>
        saved &&
        cache.setQueryData<AdminListResult<EnrollmentListItem>>(
          enrollmentsQuery(instituteId).queryKey,
          (list) => list && { ...list, items: list.items.map((row) => (row.id === id ? { ...row, status } : row)) },
        ),
    })
  }

  return (
    <DataList
      list={list}
      things="enrollments"
      texts={TEXTS}
      empty={{ title: 'No enrollments for the selected filters.' }}
      columns={[...COLUMNS, changeColumn(change, busy ? changingId : null)]}
      rowHeight={48}
      cardHeight={92}
    />
  )
}
