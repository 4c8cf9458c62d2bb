import type { Uuid } from '../../core/api/wireTypes.ts'
import type { TeacherListItem } from '../../data/people/teachers.ts'
import { DeleteTeacherDialog } from './DeleteTeacherDialog.tsx'
import { EditTeacherDialog } from './EditTeacherDialog.tsx'
import { ResetCredentialsDialog } from './ResetCredentialsDialog.tsx'
import { TeacherProfileDialog } from './TeacherProfileDialog.tsx'

/** The teacher whose dialog is open, and which dialog it is. */
export interface OpenTeacher {
  id: Uuid
  task: 'view' | 'edit' | 'reset' | 'delete'
  /** Resolves when the profile is up to date. Absent if the dialog was opened from the card, not from the profile. */
  profileRead?: Promise<void>
}

interface OpenTeacherDialogProps {
  open: OpenTeacher
  teacher: TeacherListItem
  /** Called with the saved record of the teacher, or with null after deleting the teacher. */
  onKnown: (id: Uuid, teacher: TeacherListItem | null) => void
  onChange: (change: (open: OpenTeacher | null) => OpenTeacher | null) => void
}

/** Shows one dialog at a time. Closing a task that was opened from the profile returns to the profile. */
export function OpenTeacherDialog({ open, teacher, onKnown, onChange }: OpenTeacherDialogProps) {
  const { id, profileRead } = open
  const close = () => onChange(() => null)
  const turnTo = (task: OpenTeacher['task']) => onChange(() => ({ ...open, task }))
  const leave = () => (profileRead ? turnTo('view') : close())

  switch (open.task) {
    case 'view':
      return (
        <TeacherProfileDialog
          teacher={teacher}
          onEdit={async () => {
            // Wait for the current record: a form filled from an old one could undo a colleague's changes.
            await profileRead
            onChange((current) => (current === open ? { ...open, task: 'edit' } : current))
          }}
          onReset={() => turnTo('reset')}
          onDelete={() => turnTo('delete')}
          onClose={close}
        />
      )
    case 'edit':
      return (
        <EditTeacherDialog
          teacher={teacher}
          onSaved={(saved) => {
            onKnown(id, saved)
            turnTo('view')
          }}
          onCancel={leave}
          onClose={close}
        />
      )
    case 'reset':
      return <ResetCredentialsDialog teacher={teacher} onClose={leave} />
    case 'delete':
      return (
        <DeleteTeacherDialog
          teacher={teacher}
          onDeleted={() => {
            onKnown(id, null)
            close()
          }}
          onClose={leave}
        />
      )
  }
}
