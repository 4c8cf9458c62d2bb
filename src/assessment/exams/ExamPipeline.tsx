import { GraduationCap } from 'lucide-react'
import type { CSSProperties } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { ExamListItem, ExamStatus } from '../../data/assessment/exams.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { ListSkeleton } from '../../shell/kit/lists/ListSkeleton.tsx'
import { StatusBadge, type StatusBadges } from '../../shell/kit/StatusBadge.tsx'
import { PageButtonLink } from '../../shell/links/PageLink.tsx'
import { AddFirstPaper } from './AddFirstPaper.tsx'
import { DeleteExamButton } from './DeleteExamButton.tsx'
import type { ExamsProps } from './ExamsOverview.tsx'
import { EXAMS_TEXTS } from './examTexts.ts'
import {
  formatExamClassScope,
  formatExamDateRange,
  formatExamMarksSummary,
  formatExamTimeRange,
  isExamClosed,
} from './examWording.ts'

const BADGES: StatusBadges<ExamStatus> = {
  scheduled: { label: 'Scheduled', tone: 'info' },
  'in-progress': { label: 'In progress', tone: 'warning' },
  grading: { label: 'Grading', tone: 'warning' },
  published: { label: 'Published', tone: 'success' },
}

/** Lists the exams with their progress, from planning to results. */
export function ExamPipeline({ instituteId, exams }: ExamsProps) {
  return (
    <Card>
      <CardHeader
        title="Examination pipeline"
        action={
          <PageButtonLink to="/marks" size="sm">
            Go to Marks
          </PageButtonLink>
        }
      />
      <ListPanel
        list={exams}
        things="exams"
        texts={EXAMS_TEXTS}
        empty={{ icon: <GraduationCap /> }}
        skeleton={<ListSkeleton label={EXAMS_TEXTS.loading} rows={5} />}
      >
        {(rows) => (
          <ul>
            {rows.map((exam) => (
              <PipelineRow key={exam.id} exam={exam} instituteId={instituteId} />
            ))}
          </ul>
        )}
      </ListPanel>
    </Card>
  )
}

function PipelineRow({ exam, instituteId }: { exam: ExamListItem; instituteId: Uuid | null }) {
  const { name, status, progress, subjects } = exam
  const isClosed = isExamClosed(exam)
  const facts = [
    formatExamClassScope(exam),
    formatExamDateRange(exam),
    formatExamTimeRange(exam),
    `Marks ${formatExamMarksSummary(exam)}`,
  ]
  return (
    <li className={`tv-exam-row ${isClosed ? 'tv-exam-row--closed' : ''}`}>
      <div className="tv-grow">
        <div className="tv-row">
          <h3 className="tv-exam-row__name">{name}</h3>
          {isClosed ? <Badge>Outdated</Badge> : <StatusBadge badges={BADGES} status={status} />}
        </div>
        <p className="tv-text-small tv-muted tv-number">{facts.join(' · ')}</p>
      </div>
      {instituteId && !isClosed && subjects.length === 0 && <AddFirstPaper instituteId={instituteId} exam={exam} />}
      {!isClosed && (
        <div className="tv-exam-progress" style={{ '--tv-exam-progress': `${progress}%` } as CSSProperties}>
          <div
            role="progressbar"
            aria-label={`Progress of ${name}`}
            aria-valuenow={progress}
            className="tv-exam-progress__bar"
          />
          <span className="tv-text-tiny tv-muted tv-number">{progress}%</span>
        </div>
      )}
      {instituteId && isClosed && (
        <DeleteExamButton exam={exam} label={`Delete ${name}`} done="Exam deleted" failed="Failed to delete exam" />
      )}
    </li>
  )
}
