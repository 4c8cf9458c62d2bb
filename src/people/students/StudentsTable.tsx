import { isCollegeMode } from '../../data/device/academicStructure.ts'
import { formatSectionKeyLabel } from '../../data/gradeKeys.ts'
import type { StudentListItem } from '../../data/students.ts'
import { type DataColumn, DataTable } from '../../shell/kit/DataTable.tsx'
import { PersonName } from '../PersonName.tsx'
import { StudentRowMenu } from './StudentRowMenu.tsx'
import { StudentStatusBadge } from './StudentStatusBadge.tsx'
import { studentRowSubtitle } from './studentWording.ts'
import { studentLink, useOpenStudent } from './useOpenStudent.ts'

const columns = (canWrite: boolean): DataColumn<StudentListItem>[] => [
  {
    head: 'Student',
    cell: (student) => (
      <PersonName
        personId={student.id}
        name={student.name}
        photoAssetPath={student.photoAssetPath}
        subtitle={studentRowSubtitle(student)}
        link={canWrite ? studentLink(student) : undefined}
      />
    ),
  },
  {
    head: isCollegeMode() ? 'Dept / Year / Sec' : 'Class',
    cell: ({ grade }) => formatSectionKeyLabel(grade),
    width: '28%',
  },
  { head: 'Status', cell: (student) => <StudentStatusBadge student={student} />, width: '18%' },
]
const menu = (student: StudentListItem) => <StudentRowMenu student={student} />

interface StudentsTableProps {
  rows: StudentListItem[]
  canWrite: boolean
}

export function StudentsTable({ rows, canWrite }: StudentsTableProps) {
  const open = useOpenStudent()
  return (
    <DataTable
      label="Students"
      rows={rows}
      rowHeight={48}
      columns={columns(canWrite)}
      onOpen={canWrite ? open : undefined}
      actions={canWrite ? menu : undefined}
    />
  )
}
