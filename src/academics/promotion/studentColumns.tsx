import type { EnrollmentListItem } from '../../data/enrollments.ts'
import { Checkbox } from '../../shell/kit/Checkbox.tsx'
import type { DataColumn } from '../../shell/kit/DataTable.tsx'
import type { Ticks } from './useTicks.ts'

/** A tick box and who it stands for. */
export function studentColumns<Row>(ticks: Ticks<Row>, studentOf: (row: Row) => EnrollmentListItem): DataColumn<Row>[] {
  return [
    {
      head: 'Select',
      width: '4.25rem',
      phone: 'title',
      cell: (row) => (
        <Checkbox
          id={`tick-${studentOf(row).id}`}
          hidesLabel
          label="Select"
          checked={ticks.isTicked(row)}
          onChange={(isTicked) => ticks.tick([row], isTicked)}
        />
      ),
    },
    {
      head: 'Student',
      phone: 'title',
      // Whoever presses the name means the box, and its name is read aloud with it.
      cell: (row) => (
        <label htmlFor={`tick-${studentOf(row).id}`} className="tv-person-name__name">
          {studentOf(row).studentName}
        </label>
      ),
    },
    { head: 'Roll', width: '7.5%', mono: true, cell: (row) => studentOf(row).rollNo },
    { head: 'Class', width: '11%', cell: (row) => studentOf(row).classLabel },
    { head: 'Section', width: '9.5%', cell: (row) => studentOf(row).sectionLabel },
  ]
}
