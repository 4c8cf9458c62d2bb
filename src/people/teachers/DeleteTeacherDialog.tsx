import type { TeacherListItem } from '../../data/people/teachers.ts'
import { ConfirmWriteDialog } from '../../shell/writes/ConfirmWriteDialog.tsx'
import { deleteTeacher } from '../teacherWrites.ts'

interface DeleteTeacherDialogProps {
  teacher: TeacherListItem
  onClose: () => void
  onDeleted: () => unknown
}

export function DeleteTeacherDialog({ teacher, onClose, onDeleted }: DeleteTeacherDialogProps) {
  return (
    <ConfirmWriteDialog
      danger
      title="Delete teacher?"
      subtitle={`This will permanently remove ${teacher.name}.`}
      confirmLabel="Delete teacher"
      send={() => deleteTeacher(teacher.id)}
      changes={['teachers']}
      done="Teacher deleted"
      failed="Failed to delete teacher"
      close={onDeleted}
      onClose={onClose}
    >
      This removes the teacher directory record. Related assignments may need separate cleanup. Marks sheets and diaries
      no longer show the name of a deleted teacher. This cannot be undone.
    </ConfirmWriteDialog>
  )
}
