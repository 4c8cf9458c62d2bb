import { Trash2 } from 'lucide-react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { twoDigits } from '../../core/format/twoDigits.ts'
import type { ExamTimetableSlot } from '../../data/assessment/exams.ts'
import { IconButton } from '../../shell/kit/IconButton.tsx'
import { type DataColumn, DataTable } from '../../shell/kit/lists/DataTable.tsx'
import { Spinner } from '../../shell/kit/Spinner.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { formatExamDayLabel, formatExamTimeRange } from './examWording.ts'
import { removePaper } from './paperEdits.ts'

interface PaperRow {
  /** Stable row id, because the paper's own id changes with every edit of the exam. */
  id: string
  examId: Uuid
  paper: ExamTimetableSlot
}

const columns: DataColumn<PaperRow>[] = [
  { head: '#', cell: ({ paper }) => twoDigits(paper.dayNumber), mono: true, width: '4rem', phone: 'badge' },
  { head: 'Date & day', cell: ({ paper }) => formatExamDayLabel(paper.date), phone: 'plain' },
  { head: 'Subject', cell: ({ paper }) => <span className="tv-strong">{paper.subject}</span>, phone: 'title' },
  { head: 'Exam time', cell: ({ paper }) => formatExamTimeRange(paper), phone: 'plain' },
]

const removeButton = ({ examId, paper }: PaperRow) => <RemovePaperButton examId={examId} paper={paper} />

interface PaperTableProps {
  examId: Uuid
  papers: readonly ExamTimetableSlot[]
  readOnly?: boolean
  /** A hint added to the summary line below the table. */
  note?: string
}

export function PaperTable({ examId, papers, readOnly = false, note }: PaperTableProps) {
  return (
    <>
      <DataTable
        label="Papers"
        rows={papers.map((paper) => ({ id: `${paper.date} ${paper.startTime} ${paper.subjectId}`, examId, paper }))}
        columns={columns}
        actions={readOnly ? undefined : removeButton}
      />
      <p className="tv-exam-sheet__note">
        {[counted(papers.length, 'paper'), 'Sundays, second Saturdays & holidays excluded', note]
          .filter(Boolean)
          .join(' · ')}
      </p>
    </>
  )
}

function RemovePaperButton({ examId, paper }: { examId: Uuid; paper: ExamTimetableSlot }) {
  const { busy, write } = useWrite('exams')
  const remove = () =>
    void write(() => removePaper(examId, paper), {
      done: 'Paper removed',
      failed: 'Failed to remove paper',
      // The paper may already have been removed, so refresh to remove it from the screen too.
      refreshAfterFailure: true,
    })
  return (
    <IconButton label="Remove paper" size="sm" aria-busy={busy} onClick={remove}>
      {busy ? <Spinner /> : <Trash2 />}
    </IconButton>
  )
}
