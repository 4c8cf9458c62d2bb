import type { Uuid } from '../../core/api/wireTypes.ts'
import type { TeacherListItem } from '../../data/teachers.ts'
import { DeleteTeacherDialog } from './DeleteTeacherDialog.tsx'
import { EditTeacherDialog } from './EditTeacherDialog.tsx'
import { ResetCredentialsDialog } from './ResetCredentialsDialog.tsx'
import { TeacherProfileDialog } from './TeacherProfileDialog.tsx'

/** What is being done with which teacher. */
export interface OpenTeacher {
  id: Uuid
  task: 'view' | 'edit' | 'reset' | 'delete'
  /** Settles when the profile is up to date. Absent where a card has led straight to the task. */
  profileRead?: Promise<void>
}

interface OpenTeacherDialogProps {
  open: OpenTeacher
  teacher: TeacherListItem
  /** Null for a deleted teacher. */
  onKnown: (id: Uuid, teacher: TeacherListItem | null) => void
  onChange: (change: (open: OpenTeacher | null) => OpenTeacher | null) => void
}

/** One dialog at a time: a task takes the place of the profile and leads back to it. */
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
            // A form filled from an old row would undo what a colleague has changed since.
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
