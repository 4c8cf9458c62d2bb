import { Trash2 } from 'lucide-react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import type { SubjectListItem } from '../../data/academics/subjects.ts'
import { useCatalogAssignmentsQuery } from '../../data/academics/teacherAssignments.ts'
import { useTimetableReadQuery } from '../../data/academics/timetable.ts'
import { groupBy } from '../../data/byId.ts'
import { ConfirmWriteDialog } from '../../shell/writes/ConfirmWriteDialog.tsx'
import { deleteSubject } from './subjectWrites.ts'

interface DeleteSubjectDialogProps {
  subject: SubjectListItem
  onClose: () => void
}

export function DeleteSubjectDialog({ subject, onClose }: DeleteSubjectDialogProps) {
  return (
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
      onClose={onClose}
    >
      <div className="tv-stack tv-stack--tight">
        <p>
          This removes the subject from the catalog and timetable auto-generation. Teacher assignments for this subject
          will be cleared. Marks sheets no longer show the name of a deleted subject, even if they are published. This
          cannot be undone.
        </p>
        <LessonsLeftBehind subjectId={subject.id} />
      </div>
    </ConfirmWriteDialog>
  )
}

/** Warns that lessons stay in the timetables, but without their subject. */
function LessonsLeftBehind({ subjectId }: { subjectId: Uuid }) {
  const { activeInstituteId } = useInstituteContext()
  const { data: assignments = [] } = useCatalogAssignmentsQuery(activeInstituteId)
  const { data: timetables } = useTimetableReadQuery(activeInstituteId)
  const own = new Set(
    assignments.filter((assignment) => assignment.subjectId === subjectId).map((assignment) => assignment.id),
  )
  const lessons = timetables?.bundle?.slots.filter(({ teacherAssignmentId }) => own.has(teacherAssignmentId)) ?? []
  if (lessons.length === 0) return null
  const { size } = groupBy(lessons, ({ sectionId }) => sectionId)
  return (
    <p className="tv-warning-text">
      It is taught in {counted(lessons.length, 'period')} across {counted(size, 'timetable')}. Choose another subject
      there first, or that time will be left without one.
    </p>
  )
}
