import { useState } from 'react'
import type { AccessStatus } from '../../core/api/wireTypes.ts'
import type { StudentListItem } from '../../data/students.ts'
import { RowMenu } from '../../shell/kit/RowMenu.tsx'
import { useWrite } from '../../shell/useWrite.ts'
import { useWriteGuard } from '../../shell/writeGuard.tsx'
import { accessItems } from '../portalAccess.tsx'
import { updateStudent } from '../studentWrites.ts'
import { DeleteStudentDialog } from './DeleteStudentDialog.tsx'
import { studentRowSubtitle } from './studentWording.ts'
import { useOpenStudent } from './useOpenStudent.ts'

const CHANGES: Record<AccessStatus, string> = { active: 'reactivated', hold: 'held', suspended: 'suspended' }

export function StudentRowMenu({ student }: { student: StudentListItem }) {
  const { id, name, grade, accessStatus } = student
  const { guardWriteAction } = useWriteGuard()
  const [isDeleting, setIsDeleting] = useState(false)
  const open = useOpenStudent()
  const { busy, write } = useWrite('students')

  const setAccess = (status: AccessStatus) =>
    void write(() => updateStudent(id, { accessStatus: status }), {
      done: `Student ${CHANGES[status]}`,
      failed: 'Failed to update student',
    })

  return (
    <>
      <RowMenu
        label="Student actions"
        busy={busy}
        menuWidth={168}
        menuHeight={180}
        items={[
          { label: 'View details', onSelect: () => open(student) },
          ...accessItems(accessStatus, setAccess),
          'divider',
          { label: 'Delete', danger: true, onSelect: () => guardWriteAction(() => setIsDeleting(true)) },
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
