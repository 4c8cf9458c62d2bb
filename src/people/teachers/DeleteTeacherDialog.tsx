import type { TeacherListItem } from '../../data/teachers.ts'
import { ConfirmDialog } from '../../shell/kit/ConfirmDialog.tsx'
import { deleteTeacher } from '../teacherWrites.ts'
import { useTeacherWrite } from './useTeacherWrite.ts'

interface DeleteTeacherDialogProps {
  teacher: TeacherListItem
  onDeleted: () => void
  onClose: () => void
}

export function DeleteTeacherDialog({ teacher, onDeleted, onClose }: DeleteTeacherDialogProps) {
  const remove = useTeacherWrite({
    instituteId: teacher.instituteId,
    write: deleteTeacher,
    failure: 'Failed to delete teacher',
    success: () => 'Teacher deleted',
    onDone: onDeleted,
  })
  return (
    <ConfirmDialog
      danger
      title="Delete teacher?"
      subtitle={`This will permanently remove ${teacher.name}.`}
      confirmLabel="Delete teacher"
      busy={remove.isPending}
      onConfirm={() => remove.mutate(teacher.id)}
      onClose={onClose}
    >
      This removes the teacher directory record. Related assignments may need separate cleanup.
    </ConfirmDialog>
  )
}
