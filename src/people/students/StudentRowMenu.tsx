import { useMutation, useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import type { AccessStatus, Uuid } from '../../core/api/wireTypes.ts'
import type { StudentListItem } from '../../data/students.ts'
import { RowMenu } from '../../shell/kit/RowMenu.tsx'
import { useFailureToast } from '../../shell/toast/useFailureToast.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import { refreshStudents, updateStudent } from '../studentWrites.ts'
import { DeleteStudentDialog } from './DeleteStudentDialog.tsx'
import { useOpenStudent } from './useOpenStudent.ts'

const VERBS: Record<AccessStatus, string> = { hold: 'held', suspended: 'suspended', active: 'reactivated' }

interface StudentRowMenuProps {
  student: StudentListItem
  instituteId: Uuid
}

export function StudentRowMenu({ student, instituteId }: StudentRowMenuProps) {
  const [isDeleting, setIsDeleting] = useState(false)
  const open = useOpenStudent()
  const changeAccess = useStudentAccess(student.id, instituteId)
  const { accessStatus } = student
  const isActive = accessStatus !== 'hold' && accessStatus !== 'suspended'

  return (
    <>
      <RowMenu
        label="Student actions"
        menuWidth={168}
        menuHeight={180}
        items={[
          { label: 'View details', onSelect: () => open(student) },
          !isActive && { label: 'Reactivate', onSelect: () => changeAccess('active') },
          isActive && { label: 'Hold', onSelect: () => changeAccess('hold') },
          accessStatus !== 'suspended' && { label: 'Suspend', onSelect: () => changeAccess('suspended') },
          'divider',
          { label: 'Delete', danger: true, onSelect: () => setIsDeleting(true) },
        ]}
      />
      {isDeleting && (
        <DeleteStudentDialog student={student} instituteId={instituteId} onClose={() => setIsDeleting(false)} />
      )}
    </>
  )
}

function useStudentAccess(studentId: Uuid, instituteId: Uuid) {
  const cache = useQueryClient()
  const toast = useToast()
  const toastFailure = useFailureToast()
  const { mutate } = useMutation({
    mutationFn: (accessStatus: AccessStatus) => updateStudent(studentId, { accessStatus }),
    onSuccess(_, accessStatus) {
      toast(`Student ${VERBS[accessStatus]}`, 'success')
      void refreshStudents(cache, instituteId)
    },
    onError: (error) => toastFailure(error, 'Failed to update student'),
  })
  return mutate
}
