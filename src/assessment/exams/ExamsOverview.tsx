import { Plus } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { MODULE_LABELS } from '../../core/pages/pageLabels.ts'
import type { ExamListItem, ExamTimetable } from '../../data/assessment/exams.ts'
import { AppShell } from '../../shell/frame/AppShell.tsx'
import type { ListRows } from '../../shell/kit/lists/listRows.ts'
import { useMovedRows } from '../../shell/kit/lists/useMovedRows.ts'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { CreateExamDialog } from './CreateExamDialog.tsx'
import { ExamFigures } from './ExamFigures.tsx'
import { ExamPipeline } from './ExamPipeline.tsx'
import { ExamTimetableCards } from './ExamTimetableCards.tsx'

export interface ExamsProps {
  instituteId: Uuid | null
  exams: ListRows<ExamListItem>
  timetables: readonly ExamTimetable[]
}

export function ExamsOverview(props: ExamsProps) {
  const { instituteId, exams, timetables } = props
  const [isCreating, setIsCreating] = useState(false)
  // If the exams could not be loaded, the reason is shown once, in place of the timetables.
  const hasExams = ['loading', 'ready', 'empty'].includes(exams.status)
  // Exams are deleted without confirmation, so a second click must not delete the exam that has moved into the same
  // place.
  const lists = useMovedRows<HTMLDivElement>([...timetables, ...exams.items].map(({ id }) => id))
  const create: ReactNode = instituteId && (
    <WriteButton variant="primary" onClick={() => setIsCreating(true)}>
      <Plus aria-hidden="true" /> Create exam
    </WriteButton>
  )

  return (
    <AppShell
      eyebrow="Academics"
      title={MODULE_LABELS.exams}
      subtitle={counted(exams.countText, 'exam')}
      actions={create}
    >
      <ExamFigures {...props} />
      <div ref={lists} className="tv-stack">
        <ExamTimetableCards {...props} create={create} />
        {hasExams && <ExamPipeline {...props} />}
      </div>
      {instituteId && isCreating && <CreateExamDialog instituteId={instituteId} onClose={() => setIsCreating(false)} />}
    </AppShell>
  )
}
