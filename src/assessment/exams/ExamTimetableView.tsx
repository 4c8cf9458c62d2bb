import { Pencil } from 'lucide-react'
import { useState } from 'react'
import { isCollegeMode } from '../../data/device/academicStructure.ts'
import type { ExamTimetable } from '../../data/exams.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { useWriteGuard } from '../../shell/writeGuard.tsx'
import { formatExamTimeRange, formatPaperDateSpan } from './examWording.ts'
import { PaperTable } from './PaperTable.tsx'
import { inOrderOfDate } from './paperEdits.ts'
import { TimetableEditor } from './TimetableEditor.tsx'

interface ExamTimetableViewProps {
  timetable: ExamTimetable
  readOnly: boolean
}

/** The timetable as it hangs on the board. */
export function ExamTimetableView({ timetable, readOnly }: ExamTimetableViewProps) {
  const { guardWriteAction } = useWriteGuard()
  /** The timetable as it was when somebody began to change it. A colleague's change must not move the rows in hand. */
  const [edited, setEdited] = useState<ExamTimetable | null>(null)
  if (edited) {
    return (
      <Card>
        <TimetableEditor timetable={edited} onClose={() => setEdited(null)} />
      </Card>
    )
  }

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
        {!readOnly && (
          <Button
            type="button"
            size="sm"
            className="tv-exam-sheet__edit"
            onClick={() => guardWriteAction(() => setEdited(timetable))}
          >
            <Pencil aria-hidden="true" /> Edit
          </Button>
        )}
      </header>
      <PaperTable examId={examId} papers={inOrderOfDate(slots)} readOnly={readOnly} />
    </Card>
  )
}
