import { Link } from '@tanstack/react-router'
import { CalendarClock } from 'lucide-react'
import type { ReactNode } from 'react'
import type { ExamTimetable } from '../../data/assessment/exams.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { CardsSkeleton } from '../../shell/kit/lists/CardsSkeleton.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { StatusBadge, type StatusBadges } from '../../shell/kit/StatusBadge.tsx'
import { DeleteExamButton } from './DeleteExamButton.tsx'
import type { ExamsProps } from './ExamsOverview.tsx'
import { EXAMS_TEXTS } from './examTexts.ts'
import { formatPaperDateSpan, isExamClosed } from './examWording.ts'

const SHOWN_SUBJECTS = 4
const SHOWN_SECTIONS = 4

const BADGES: StatusBadges<ExamTimetable['status']> = {
  draft: { label: 'Draft', tone: 'warning' },
  published: { label: 'Published', tone: 'success' },
}

/** A card for every exam that has papers, linking to its timetable. */
export function ExamTimetableCards({ instituteId, exams, timetables, create }: ExamsProps & { create: ReactNode }) {
  const closed = new Set(exams.items.filter((exam) => isExamClosed(exam)).map(({ id }) => id))
  const title = 'No exam timetables yet'
  return (
    <Card>
      <CardHeader title="Exam timetables" hint="Exam schedules · publish or add papers when editing is enabled" />
      <ListPanel
        list={exams}
        things="exams"
        texts={EXAMS_TEXTS}
        empty={{ icon: <CalendarClock />, title, hint: EXAMS_TEXTS.empty, action: create }}
        skeleton={<CardsSkeleton label={EXAMS_TEXTS.loading} className="tv-exam-cards" height="11rem" count={4} />}
      >
        {() =>
          timetables.length > 0 ? (
            <ul className="tv-exam-cards">
              {timetables.map((timetable) => (
                <TimetableCard
                  key={timetable.id}
                  timetable={timetable}
                  isClosed={closed.has(timetable.examId)}
                  mayDelete={instituteId !== null}
                />
              ))}
            </ul>
          ) : (
            <EmptyState
              icon={<CalendarClock />}
              title={title}
              hint="Create an exam to generate its timetable automatically."
              action={create}
            />
          )
        }
      </ListPanel>
    </Card>
  )
}

interface TimetableCardProps {
  timetable: ExamTimetable
  isClosed: boolean
  mayDelete: boolean
}

function TimetableCard({ timetable, isClosed, mayDelete }: TimetableCardProps) {
  const { examId, examName, grade, section, sectionIds, slots, status } = timetable
  const isForFew = sectionIds.length > 0 && sectionIds.length <= SHOWN_SECTIONS
  const more = slots.length - SHOWN_SUBJECTS
  return (
    <li className={`tv-record-card tv-exam-card ${isClosed ? 'tv-exam-card--closed' : ''}`}>
      <div className="tv-row tv-row--between tv-row--nowrap tv-row--top">
        <Link to="/exams" search={{ id: examId }} state={{ fromList: true }} className="tv-exam-card__name tv-covers">
          {examName}
        </Link>
        {isClosed ? <Badge>Outdated</Badge> : <StatusBadge badges={BADGES} status={status} />}
      </div>
      <p className="tv-text-small tv-muted">{isForFew && section !== 'All' ? section : grade}</p>
      <dl className="tv-fact-lines">
        <dt>Dates</dt>
        <dd>{formatPaperDateSpan(slots)}</dd>
        <dt>Papers</dt>
        <dd className="tv-number">{slots.length}</dd>
      </dl>
      <div className="tv-exam-card__end">
        <ul className="tv-exam-card__subjects">
          {slots.slice(0, SHOWN_SUBJECTS).map(({ id, subject }) => (
            <li key={id} className="tv-exam-chip">
              {subject}
            </li>
          ))}
          {more > 0 && <li className="tv-exam-chip">+{more}</li>}
        </ul>
        {mayDelete && isClosed && (
          <DeleteExamButton
            exam={{ id: examId, name: examName }}
            label="Delete timetable"
            done="Exam timetable deleted"
            failed="Failed to delete timetable"
          />
        )}
      </div>
    </li>
  )
}
