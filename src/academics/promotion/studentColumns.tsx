import type { EnrollmentListItem } from '../../data/enrollments.ts'
import { Checkbox } from '../../shell/kit/Checkbox.tsx'
import type { DataColumn, DataRow } from '../../shell/kit/DataTable.tsx'
import type { Ticks } from './useTicks.ts'

/** Who a row stands for, with a box to tick. */
export function studentColumns<Row extends DataRow>(
  ticks: Ticks<Row>,
  studentOf: (row: Row) => EnrollmentListItem,
): DataColumn<Row>[] {
  return [
    {
      head: 'Student',
      cell: (row) => (
        <Checkbox
          className="tv-ticked-student"
          label={studentOf(row).studentName}
          checked={ticks.isTicked(row)}
          onChange={(isTicked) => (isTicked ? ticks.tick(row) : ticks.untick(row))}
        />
      ),
    },
    { head: 'Roll', width: '8%', mono: true, cell: (row) => studentOf(row).rollNo },
    { head: 'Class', width: '12%', cell: (row) => studentOf(row).classLabel },
    { head: 'Section', width: '10%', cell: (row) => studentOf(row).sectionLabel },
  ]
}
