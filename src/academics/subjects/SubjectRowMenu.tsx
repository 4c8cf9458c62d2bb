import { type NavigateOptions, useNavigate } from '@tanstack/react-router'
import { Trash2 } from 'lucide-react'
import { useState } from 'react'
import { ConfirmWriteDialog } from '../../shell/ConfirmWriteDialog.tsx'
import { RowMenu } from '../../shell/kit/RowMenu.tsx'
import { AssignTeachersDialog } from './AssignTeachersDialog.tsx'
import { EditSubjectDialog } from './EditSubjectDialog.tsx'
import { deleteSubject } from './subjectWrites.ts'
import type { SubjectRow } from './useSubjectRows.ts'

interface SubjectRowMenuProps {
  subject: SubjectRow
  link: NavigateOptions
}

export function SubjectRowMenu({ subject, link }: SubjectRowMenuProps) {
  const navigate = useNavigate()
  const [task, setTask] = useState<'edit' | 'assign' | 'delete' | null>(null)
  const close = () => setTask(null)
  return (
    <>
      <RowMenu
        label="Subject actions"
        items={[
          { label: 'View details', onSelect: () => void navigate(link) },
          { label: 'Edit', writes: true, onSelect: () => setTask('edit') },
          { label: 'Assign teachers', writes: true, onSelect: () => setTask('assign') },
          'divider',
          { label: 'Delete', danger: true, writes: true, onSelect: () => setTask('delete') },
        ]}
      />
      {task === 'edit' && <EditSubjectDialog subject={subject} onClose={close} />}
      {task === 'assign' && <AssignTeachersDialog subject={subject} onClose={close} />}
      {task === 'delete' && (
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
          onClose={close}
        >
          This removes the subject from the catalog and timetable auto-generation. Teacher assignments for this subject
          will be cleared. This cannot be undone.
        </ConfirmWriteDialog>
      )}
    </>
  )
}
