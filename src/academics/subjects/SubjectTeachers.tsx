import type { Uuid } from '../../core/api/wireTypes.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { useSubjectTeachersQuery } from '../../data/teacherAssignments.ts'
import { Badge } from '../../shell/kit/Badge.tsx'

const SHOWN = 3

/** Whoever teaches a subject in several sections stands there once. */
export function SubjectTeachers({ subjectId }: { subjectId: Uuid }) {
  const { data: assignments } = useSubjectTeachersQuery(useInstituteContext().activeInstituteId)
  // Not known yet, or not to be had: neither means that nobody teaches it.
  if (!assignments) return <span className="tv-muted">—</span>
  const own = assignments.filter((assignment) => assignment.subjectId === subjectId)
  const teachers = [...new Map(own.map(({ teacherId, teacher }) => [teacherId, teacher]))]
  if (teachers.length === 0) return <span className="tv-warning-text">None assigned</span>
  return (
    <span className="tv-subject-teachers" title={teachers.map(([, name]) => name).join(', ')}>
      {teachers.slice(0, SHOWN).map(([id, name]) => (
        <Badge key={id}>{name}</Badge>
      ))}
      {teachers.length > SHOWN && <span className="tv-muted tv-number">+{teachers.length - SHOWN}</span>}
    </span>
  )
}
