import { Bus } from 'lucide-react'
import { useMemo } from 'react'
import { formatShortDate } from '../../core/format/dates.ts'
import { formatInr } from '../../core/format/money.ts'
import { byId } from '../../data/byId.ts'
import type { FeeOverride } from '../../data/fees/feeSnapshot.ts'
import { type FeeStudentRow, NONE } from '../../data/fees/feeStudents.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ToolbarMeta } from '../../shell/kit/filters/ToolbarMeta.tsx'
import { ToolbarSpacer } from '../../shell/kit/filters/ToolbarSpacer.tsx'
import { type DataColumn, DataTable } from '../../shell/kit/lists/DataTable.tsx'

interface OverrideRow extends FeeOverride {
  /** Undefined if the student is no longer in the list. */
  student: FeeStudentRow | undefined
}

const columns: DataColumn<OverrideRow>[] = [
  {
    head: 'Student',
    cell: ({ student, studentId }) => <div className="tv-strong tv-truncate">{student?.name ?? studentId}</div>,
    width: '24%',
  },
  { head: 'Class', cell: ({ student }) => student?.classKey ?? NONE },
  { head: 'Section', cell: ({ student }) => student?.section ?? NONE, width: '12%' },
  { head: 'Fee (₹)', cell: ({ amount }) => formatInr(amount), align: 'right', phone: 'badge' },
  { head: 'Note', cell: ({ note }) => <div className="tv-truncate">{note || NONE}</div>, width: '18%' },
  { head: 'Updated', cell: ({ updatedAt }) => formatShortDate(updatedAt.slice(0, 10)), width: '19%' },
]

interface SavedOverridesCardProps {
  overrides: FeeOverride[]
  students: FeeStudentRow[]
  /** Opens the student's section. */
  onOpen: (student: FeeStudentRow) => void
}

export function SavedOverridesCard({ overrides, students, onOpen }: SavedOverridesCardProps) {
  const rows = useMemo(() => {
    const studentsById = byId(students)
    return overrides.map((override) => ({ ...override, student: studentsById.get(override.studentId) }))
  }, [overrides, students])
  return (
    <Card className="tv-fee-overrides">
      <PageToolbar>
        <h2 className="tv-strong">Saved transport overrides</h2>
        <ToolbarSpacer />
        <ToolbarMeta>{overrides.length} saved</ToolbarMeta>
      </PageToolbar>
      {rows.length === 0 ? (
        <EmptyState
          icon={<Bus />}
          title="No section transport fees yet."
          hint="Select a class and section, then save."
        />
      ) : (
        <DataTable
          label="Saved transport overrides"
          rows={rows}
          columns={columns}
          rowHeight={40}
          cardHeight={135}
          onOpen={({ student }) => student && onOpen(student)}
        />
      )}
    </Card>
  )
}
