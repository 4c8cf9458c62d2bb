import type { EnrollmentListItem } from '../../data/academics/enrollments.ts'
import type { DataColumn, DataRow } from '../../shell/kit/lists/DataTable.tsx'
import { TickedName } from '../../shell/kit/lists/TickedName.tsx'

/** The columns for a student's name, roll number, class and section. The name has a checkbox. */
export const studentColumns = <Row extends DataRow>(studentOf: (row: Row) => EnrollmentListItem): DataColumn<Row>[] => [
  { head: 'Student', cell: (row) => <TickedName id={row.id} name={studentOf(row).studentName} /> },
  { head: 'Roll', width: '7%', mono: true, cell: (row) => studentOf(row).rollNo },
  { head: 'Class', width: '15%', cell: (row) => studentOf(row).classLabel },
  { head: 'Section', width: '9.5%', cell: (row) => studentOf(row).sectionLabel },
]
