import type { TeacherListItem } from '../../data/teachers.ts'
import { ConfirmDialog } from '../../shell/kit/ConfirmDialog.tsx'
import { useWrite } from '../../shell/useWrite.ts'
import { deleteTeacher, refreshTeachers } from '../teacherWrites.ts'

interface DeleteTeacherDialogProps {
  teacher: TeacherListItem
  onClose: () => void
  onDeleted: () => unknown
}

export function DeleteTeacherDialog({ teacher, onClose, onDeleted }: DeleteTeacherDialogProps) {
  const { busy, write } = useWrite(refreshTeachers)
  const remove = () =>
    write(() => deleteTeacher(teacher.id), {
      done: 'Teacher deleted',
      failed: 'Failed to delete teacher',
      close: onDeleted,
    })
  return (
    <ConfirmDialog
      danger
      title="Delete teacher?"
      subtitle={`This will permanently remove ${teacher.name}.`}
      confirmLabel="Delete teacher"
      busy={busy}
      onConfirm={() => void remove()}
      onClose={onClose}
    >
      This removes the teacher directory record. Related assignments may need separate cleanup.
    </ConfirmDialog>
  )
}
