import { type NavigateOptions, useNavigate } from '@tanstack/react-router'
import { type ComponentType, useState } from 'react'
import { RowMenu } from '../../shell/kit/lists/RowMenu.tsx'
import { AssignTeachersDialog } from './AssignTeachersDialog.tsx'
import { DeleteSubjectDialog } from './DeleteSubjectDialog.tsx'
import { EditSubjectDialog } from './EditSubjectDialog.tsx'
import type { SubjectRow } from './useSubjectRows.ts'

export type SubjectForm = ComponentType<{ subject: SubjectRow; onClose: () => void }>

interface SubjectRowMenuProps {
  subject: SubjectRow
  link: NavigateOptions
  /** The page renders the form, so that it stays open if a colleague's change removes the row. */
  onOpenForm: (form: SubjectForm) => void
}

export function SubjectRowMenu({ subject, link, onOpenForm }: SubjectRowMenuProps) {
  const navigate = useNavigate()
  const [isDeleting, setIsDeleting] = useState(false)
  return (
    <>
      <RowMenu
        label="Subject actions"
        items={[
          { label: 'View details', onSelect: () => void navigate(link) },
          { label: 'Edit', onSelect: () => onOpenForm(EditSubjectDialog) },
          { label: 'Assign teachers', onSelect: () => onOpenForm(AssignTeachersDialog) },
          'divider',
          { label: 'Delete', danger: true, onSelect: () => setIsDeleting(true) },
        ]}
      />
      {isDeleting && <DeleteSubjectDialog subject={subject} onClose={() => setIsDeleting(false)} />}
    </>
  )
}
