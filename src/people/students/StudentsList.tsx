import { linkOptions, useNavigate } from '@tanstack/react-router'
import { useMemo, useState } from 'react'
import type { AccessStatus } from '../../core/api/wireTypes.ts'
import { isCollegeMode } from '../../data/device/academicStructure.ts'
import type { StudentListItem } from '../../data/people/students.ts'
import { Badge, type BadgeTone } from '../../shell/kit/Badge.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { RowMenu } from '../../shell/kit/lists/RowMenu.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { PersonName } from '../PersonName.tsx'
import { accessItems, BARRED_BADGES } from '../portalAccess.tsx'
import { updateStudent } from '../studentWrites.ts'
import { DeleteStudentDialog } from './DeleteStudentDialog.tsx'
import { StudentPlace } from './StudentPlace.tsx'
import { STUDENT_STATUS_LABELS, studentRowSubtitle } from './studentWording.ts'
import type { StudentPages } from './useStudentPages.ts'

const TONES: Record<StudentListItem['status'], BadgeTone> = {
  active: 'success',
  watch: 'warning',
  'at-risk': 'danger',
  graduated: 'info',
  inactive: 'neutral',
}

const studentLink = ({ id }: StudentListItem) =>
  linkOptions({ to: '/students/$id', params: { id }, state: { fromList: true } })

const columnsOf = (isCollege: boolean): DataColumn<StudentListItem>[] => [
  {
    head: 'Student',
    cell: (student) => (
      <PersonName
        personId={student.id}
        name={student.name}
        photoAssetPath={student.photoAssetPath}
        subtitle={studentRowSubtitle(student)}
        place={<StudentPlace student={student} />}
        link={studentLink(student)}
      />
    ),
  },
  {
    head: isCollege ? 'Dept / Year / Sec' : 'Class',
    cell: (student) => <StudentPlace student={student} />,
    width: '28%',
    phone: 'hidden',
  },
  {
    head: 'Status',
    cell: ({ status, accessStatus }) =>
      BARRED_BADGES[accessStatus] ?? <Badge tone={TONES[status]}>{STUDENT_STATUS_LABELS[status]}</Badge>,
    width: '18%',
    phone: 'badge',
  },
]
const rowMenu = (student: StudentListItem) => <StudentRowMenu student={student} />

interface StudentsListProps {
  students: StudentPages
  /** Shown when the list is empty. */
  emptyHint: string
}

export function StudentsList({ students, emptyHint }: StudentsListProps) {
  const columns = useMemo(() => columnsOf(isCollegeMode()), [])
  return (
    <DataList
      list={students.list}
      things="students"
      columns={columns}
      rowHeight={48}
      cardHeight={68}
      startRow={students.shown.first}
      link={studentLink}
      actions={rowMenu}
      empty={{ hint: emptyHint }}
    />
  )
}

const ACCESS_CHANGES: Record<AccessStatus, string> = { active: 'reactivated', hold: 'held', suspended: 'suspended' }

function StudentRowMenu({ student }: { student: StudentListItem }) {
  const { id, name, grade, accessStatus } = student
  const [isDeleting, setIsDeleting] = useState(false)
  const navigate = useNavigate()
  const { busy, write } = useWrite('students')

  const setAccess = (status: AccessStatus) =>
    void write(() => updateStudent(id, { accessStatus: status }), {
      done: `Student ${ACCESS_CHANGES[status]}`,
      failed: 'Failed to update student',
    })

  return (
    <>
      <RowMenu
        label="Student actions"
        busy={busy}
        items={[
          { label: 'View details', onSelect: () => void navigate(studentLink(student)) },
          ...accessItems(accessStatus, setAccess),
          'divider',
          { label: 'Delete', danger: true, writes: true, onSelect: () => setIsDeleting(true) },
        ]}
      />
      {isDeleting && (
        <DeleteStudentDialog
          student={student}
          subtitle={`This will move ${name} (${studentRowSubtitle(student) || grade}) to the Recycle Bin for 90 days.`}
          onClose={() => setIsDeleting(false)}
        >
          Parent link and Harbelle account data for this student will leave the directory until restored from Recycle
          Bin.
        </DeleteStudentDialog>
      )}
    </>
  )
}
