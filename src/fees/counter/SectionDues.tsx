import { useMemo } from 'react'
import type { Rupees } from '../../core/api/wireTypes.ts'
import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import { formatInr } from '../../core/format/money.ts'
import { buildStudentFeeStatement, type FeeStatement } from '../../data/fees/feeDues.ts'
import type { FeeSnapshot } from '../../data/fees/feeSnapshot.ts'
import { type FeeStudentRow, listFeeStudentsInSection, NONE } from '../../data/fees/feeStudents.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { type DataColumn, DataTable } from '../../shell/kit/lists/DataTable.tsx'
import { FeeStatusBadge } from './FeeStatusBadge.tsx'
import type { CounterPlace } from './useCounterPlace.ts'

type Row = FeeStudentRow & Pick<FeeStatement, 'billed'> & Partial<Pick<FeeStatement, 'paid' | 'due' | 'status'>>

/** Unknown while the payments are loading. */
const money = (amount: Rupees | undefined) => (amount === undefined ? '…' : formatInr(amount))

const COLUMNS: DataColumn<Row>[] = [
  {
    head: 'Student',
    least: 10,
    cell: ({ name, hasLeft }) => (
      <>
        <span className="tv-strong">{name}</span>
        {hasLeft && <span className="tv-muted"> · has left</span>}
      </>
    ),
  },
  { head: 'Roll', cell: ({ rollNo }) => rollNo, phone: 'hidden' },
  { head: 'Billed', cell: ({ billed }) => formatInr(billed), align: 'right', mono: true },
  { head: 'Paid', cell: ({ paid }) => money(paid), align: 'right', mono: true },
  { head: 'Due', cell: ({ due }) => money(due), align: 'right', mono: true },
  { head: 'Status', cell: ({ status }) => status && <FeeStatusBadge status={status} />, phone: 'badge' },
]

interface SectionDuesProps {
  snapshot: FeeSnapshot
  arePaymentsKnown: boolean
  students: FeeStudentRow[]
  place: CounterPlace
}

export function SectionDues({
  snapshot,
  arePaymentsKnown,
  students,
  place: { classKey, section, goTo },
}: SectionDuesProps) {
  const rows = useMemo(
    () =>
      listFeeStudentsInSection(students, classKey, section).map((student): Row => {
        const payer = { studentId: student.id, classKey }
        const { billed, paid, due, status } = buildStudentFeeStatement(snapshot, payer, { requirePublished: false })
        return { ...student, billed, ...(arePaymentsKnown && { paid, due, status }) }
      }),
    [snapshot, arePaymentsKnown, students, classKey, section],
  )
  if (rows.length === 0 || classKey === NONE) return null
  return (
    <Card className="tv-counter-dues">
      <CardHeader
        title="Section dues summary"
        hint={`${classSectionLabel(classKey, section)} · billed / paid / due per student`}
      />
      <DataTable
        label="Section dues summary"
        rows={rows}
        columns={COLUMNS}
        onOpen={({ id }) => goTo({ student: id })}
        rowHeight={40}
        cardHeight={88}
      />
    </Card>
  )
}
