import { Badge } from '../../shell/kit/Badge.tsx'
import type { SubjectTeacher } from './useSubjectTeachers.ts'

const SHOWN = 3

/** The names of a subject's teachers. A teacher with several sections is shown once. */
export function TeacherBadges({ teachers }: { teachers: SubjectTeacher[] | undefined }) {
  // The teachers are still loading or could not be loaded, which does not mean that the subject has none.
  if (!teachers) return <span className="tv-muted">—</span>
  const names = [...new Map(teachers.map(({ teacherId, name }) => [teacherId, name]))]
  if (names.length === 0) return <span className="tv-warning-text">None assigned</span>
  return (
    <span className="tv-subject-teachers" title={names.map(([, name]) => name).join(', ')}>
      {names.slice(0, SHOWN).map(([id, name]) => (
        <Badge key={id}>{name}</Badge>
      ))}
      {names.length > SHOWN && <span className="tv-muted tv-number">+{names.length - SHOWN}</span>}
    </span>
  )
}
