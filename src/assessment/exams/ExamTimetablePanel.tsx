import { Plus, Send } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { MODULE_LABELS } from '../../core/pages/pageLabels.ts'
import type { ExamTimetable } from '../../data/assessment/exams.ts'
import { announce } from '../../data/notificationTemplates/announce.ts'
import { AppShell } from '../../shell/frame/AppShell.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { ListSkeleton } from '../../shell/kit/lists/ListSkeleton.tsx'
import { BackToList } from '../../shell/links/BackToList.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { AddExamPaperDialog } from './AddExamPaperDialog.tsx'
import { ExamTimetableView } from './ExamTimetableView.tsx'
import { EXAMS_TEXTS } from './examTexts.ts'
import { formatPaperDateSpan } from './examWording.ts'
import { updateExam } from './examWrites.ts'
import { TimetableEditor } from './TimetableEditor.tsx'

interface ExamTimetablePanelProps {
  instituteId: Uuid | null
  /** Undefined while loading. */
  timetable: ExamTimetable | undefined
}

export function ExamTimetablePanel({ instituteId, timetable }: ExamTimetablePanelProps) {
  const back = <BackToList to="/exams">Back</BackToList>
  if (timetable) return <OpenTimetable instituteId={instituteId} timetable={timetable} back={back} />
  return (
    <AppShell eyebrow="Academics" title={MODULE_LABELS.exams} subtitle="…" actions={back}>
      <Card>
        <ListSkeleton label={EXAMS_TEXTS.loading} rows={8} />
      </Card>
    </AppShell>
  )
}

interface OpenTimetableProps {
  instituteId: Uuid | null
  timetable: ExamTimetable
  back: ReactNode
}

function OpenTimetable({ instituteId, timetable, back }: OpenTimetableProps) {
  const { examId, examName, grade: classLabel, slots, status } = timetable
  const { busy, write } = useWrite('exams')
  const [isAdding, setIsAdding] = useState(false)
  /** A copy made when editing begins, so that a colleague's change does not move the rows being edited. */
  const [edited, setEdited] = useState<ExamTimetable | null>(null)
  // While editing, do not publish: families would get the stored order instead of the one on the screen.
  const mayAct = instituteId && !edited
  const dateRange = formatPaperDateSpan(slots)

  const publish = () =>
    void write(() => updateExam(examId, { scheduleStatus: 'published' }), {
      done() {
        announce(({ notifyExamTimetablePublished }) =>
          notifyExamTimetablePublished({ examId, examName, dateRange, classLabel }),
        )
        return 'Timetable published to students, parents & teachers · marks entry opened'
      },
      failed: 'Failed to publish timetable',
    })

  return (
    <AppShell
      eyebrow="Academics"
      title={examName}
      subtitle={`${dateRange} · ${counted(slots.length, 'paper')}`}
      actions={
        <>
          {back}
          {mayAct && (
            <WriteButton variant={status === 'draft' ? 'default' : 'primary'} onClick={() => setIsAdding(true)}>
              <Plus aria-hidden="true" /> Add paper
            </WriteButton>
          )}
          {mayAct && status === 'draft' && (
            <Button type="button" variant="primary" loading={busy} onClick={publish}>
              <Send aria-hidden="true" /> Publish timetable
            </Button>
          )}
        </>
      }
    >
      {edited ? (
        <TimetableEditor timetable={edited} onClose={() => setEdited(null)} />
      ) : (
        <ExamTimetableView timetable={timetable} onEdit={instituteId ? () => setEdited(timetable) : undefined} />
      )}
      {instituteId && isAdding && (
        <AddExamPaperDialog instituteId={instituteId} timetable={timetable} onClose={() => setIsAdding(false)} />
      )}
    </AppShell>
  )
}
