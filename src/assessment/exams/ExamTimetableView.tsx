import { Pencil } from 'lucide-react'
import type { ExamTimetable } from '../../data/assessment/exams.ts'
import { isCollegeMode } from '../../data/device/academicStructure.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { formatExamTimeRange, formatPaperDateSpan } from './examWording.ts'
import { PaperTable } from './PaperTable.tsx'
import { inOrderOfDate } from './paperEdits.ts'

interface ExamTimetableViewProps {
  timetable: ExamTimetable
  /** If missing, the timetable is read-only. */
  onEdit?: () => void
}

/** The read-only view of a timetable. */
export function ExamTimetableView({ timetable, onEdit }: ExamTimetableViewProps) {
  const { examId, examName, header, grade, section, slots } = timetable
  const facts = [
    [isCollegeMode() ? 'Batch' : 'Class', grade],
    ['Section', section],
    ['Exam time', formatExamTimeRange(timetable)],
    ['Dates', formatPaperDateSpan(slots)],
  ]
  return (
    <Card>
      <header className="tv-exam-sheet">
        <h2 className="tv-exam-sheet__title">{header || examName}</h2>
        <dl className="tv-exam-sheet__facts">
          {facts.map(([label, value]) => (
            <div key={label}>
              <dt>{label}:</dt>
              <dd>{value}</dd>
            </div>
          ))}
        </dl>
        {onEdit && (
          <WriteButton size="sm" className="tv-exam-sheet__edit" onClick={onEdit}>
            <Pencil aria-hidden="true" /> Edit
          </WriteButton>
        )}
      </header>
      <PaperTable examId={examId} papers={inOrderOfDate(slots)} readOnly={!onEdit} />
    </Card>
  )
}
