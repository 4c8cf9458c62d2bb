import type { TimetableSlotItem } from '../../data/academics/timetable.ts'
import { subjectColorClasses } from './subjectColors.ts'
import { splitAssignmentLabel } from './timetableWords.ts'

interface SubjectLegendProps {
  slots: readonly TimetableSlotItem[]
  labels: ReadonlyMap<string, string>
}

export function SubjectLegend({ slots, labels }: SubjectLegendProps) {
  const known = slots.flatMap(({ teacherAssignmentId }) => labels.get(teacherAssignmentId) ?? [])
  const subjects = [...new Set(known.map((label) => splitAssignmentLabel(label).subject))]
  const hasDrafts = slots.some(({ status }) => status === 'inactive')
  if (subjects.length === 0) return null
  return (
    <ul aria-label="Subjects" className="tv-subject-legend">
      {subjects
        .toSorted((a, b) => a.localeCompare(b))
        .map((subject) => (
          <li key={subject} className={`tv-subject-chip ${subjectColorClasses(subject)}`}>
            {subject}
          </li>
        ))}
      {hasDrafts && <li className="tv-subject-chip tv-subject-chip--draft">Draft</li>}
    </ul>
  )
}
