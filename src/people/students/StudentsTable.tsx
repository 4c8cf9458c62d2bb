import type { Uuid } from '../../core/api/wireTypes.ts'
import { isCollegeMode } from '../../core/tenant/academicStructure.ts'
import { formatSectionKeyLabel } from '../../data/gradeKeys.ts'
import { PersonAvatar } from '../../data/PersonAvatar.tsx'
import type { StudentListItem } from '../../data/students.ts'
import { type DataColumn, DataTable } from '../../shell/kit/DataTable.tsx'
import { StudentRowMenu } from './StudentRowMenu.tsx'
import { StudentStatusBadge } from './StudentStatusBadge.tsx'
import { studentRowSubtitle } from './studentWords.ts'
import { useOpenStudent } from './useOpenStudent.ts'

function StudentName({ student }: { student: StudentListItem }) {
  const subtitle = studentRowSubtitle(student)
  return (
    <div className="tv-student-name">
      <PersonAvatar kind="student" personId={student.id} name={student.name} photoAssetPath={student.photoAssetPath} />
      <div className="tv-grow">
        <div className="tv-truncate tv-student-name__name">{student.name}</div>
        {subtitle && <div className="tv-truncate tv-muted tv-text-tiny tv-number">{subtitle}</div>}
      </div>
    </div>
  )
}

const nameColumn: DataColumn<StudentListItem> = {
  head: 'Student',
  cell: (student) => <StudentName student={student} />,
}
const statusColumn: DataColumn<StudentListItem> = {
  head: 'Status',
  cell: (student) => <StudentStatusBadge student={student} />,
  width: '18%',
}
const menuOf = (instituteId: Uuid) => (student: StudentListItem) => (
  <StudentRowMenu student={student} instituteId={instituteId} />
)

interface StudentsTableProps {
  rows: StudentListItem[]
  /** Null while the institute is not ready: the rows can then be read, and no more. */
  instituteId: Uuid | null
}

export function StudentsTable({ rows, instituteId }: StudentsTableProps) {
  const open = useOpenStudent()
  const classColumn = {
    head: isCollegeMode() ? 'Dept / Year / Sec' : 'Class',
    cell: ({ grade }: StudentListItem) => formatSectionKeyLabel(grade),
    width: '28%',
  }
  return (
    <DataTable
      label="Students"
      rows={rows}
      rowKey={({ id }) => id}
      columns={[nameColumn, classColumn, statusColumn]}
      onOpen={instituteId ? open : undefined}
      actions={instituteId ? menuOf(instituteId) : undefined}
    />
  )
}
