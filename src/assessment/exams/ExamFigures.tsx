import { isListKnown } from '../../core/listState.ts'
import type { ExamListItem } from '../../data/assessment/exams.ts'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import type { ExamsProps } from './ExamsOverview.tsx'
import { isExamClosed } from './examWording.ts'

const isUpcoming = (exam: ExamListItem) =>
  !isExamClosed(exam) && (exam.status === 'scheduled' || exam.status === 'in-progress')

export function ExamFigures({ exams, timetables }: ExamsProps) {
  const { items } = exams
  const countOf = <Row,>(rows: readonly Row[], counts: (row: Row) => boolean) =>
    isListKnown(exams) ? rows.filter(counts).length : '…'
  return (
    <KpiGrid>
      <KpiCard label="Upcoming" value={countOf(items, isUpcoming)} delta="Next 30 days" />
      <KpiCard
        label="Exam timetables"
        value={countOf(timetables, () => true)}
        delta={`${countOf(timetables, ({ status }) => status === 'published')} published`}
      />
      <KpiCard label="Pending grading" value={countOf(items, ({ status }) => status === 'grading')} tone="down" />
      <KpiCard
        label="Published results"
        value={countOf(items, ({ status }) => status === 'published')}
        delta="This term"
      />
    </KpiGrid>
  )
}
