import { createContext, use } from 'react'
import type { EnrollmentListItem } from '../../data/enrollments.ts'
import { Checkbox } from '../../shell/kit/Checkbox.tsx'
import type { DataColumn, DataRow } from '../../shell/kit/DataTable.tsx'
import type { Ticks } from './useTicks.ts'

/** The ticks of the list inside. They come to the boxes alone, so that a tick draws no row anew. */
export const ListTicks = createContext<Pick<Ticks, 'has' | 'tick'> | null>(null)

function TickedStudent({ id, name }: { id: string; name: string }) {
  const ticks = use(ListTicks)!
  return (
    <Checkbox
      className="tv-ticked-student"
      label={name}
      checked={ticks.has(id)}
      onChange={(isTicked) => ticks.tick(id, isTicked)}
    />
  )
}

/** Who a row stands for, with a box to tick. */
export const studentColumns = <Row extends DataRow>(studentOf: (row: Row) => EnrollmentListItem): DataColumn<Row>[] => [
  { head: 'Student', cell: (row) => <TickedStudent id={row.id} name={studentOf(row).studentName} /> },
  { head: 'Roll', width: '8%', mono: true, cell: (row) => studentOf(row).rollNo },
  { head: 'Class', width: '12%', cell: (row) => studentOf(row).classLabel },
  { head: 'Section', width: '10%', cell: (row) => studentOf(row).sectionLabel },
]
