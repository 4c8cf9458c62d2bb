import { type NavigateOptions, useNavigate } from '@tanstack/react-router'
import { Trash2 } from 'lucide-react'
import { type ComponentType, useState } from 'react'
import { ConfirmWriteDialog } from '../../shell/ConfirmWriteDialog.tsx'
import { RowMenu } from '../../shell/kit/lists/RowMenu.tsx'
import { AssignTeachersDialog } from './AssignTeachersDialog.tsx'
import { EditSubjectDialog } from './EditSubjectDialog.tsx'
import { deleteSubject } from './subjectWrites.ts'
import type { SubjectRow } from './useSubjectRows.ts'

export type SubjectForm = ComponentType<{ subject: SubjectRow; onClose: () => void }>

interface SubjectRowMenuProps {
  subject: SubjectRow
  link: NavigateOptions
  /** The page shows the form: a colleague's change may take the row away while somebody types. */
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
      {isDeleting && (
        <ConfirmWriteDialog
          title="Delete subject"
          subtitle={`Delete ${subject.name} (${subject.code})?`}
          confirmLabel={
            <>
              <Trash2 aria-hidden="true" /> Delete subject
            </>
          }
          danger
          send={() => deleteSubject(subject.id)}
          changes={['subjects', 'teachers']}
          done="Subject deleted"
          failed="Failed to delete subject"
          onClose={() => setIsDeleting(false)}
        >
          This removes the subject from the catalog and timetable auto-generation. Teacher assignments for this subject
          will be cleared. This cannot be undone.
        </ConfirmWriteDialog>
      )}
    </>
  )
}
