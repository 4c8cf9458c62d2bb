import { FileSpreadsheet } from 'lucide-react'
import { isListKnown, unknownFigure } from '../core/listState.ts'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { type TeacherPerformanceRow, useTeacherPerformanceQuery } from '../data/dashboards/teacherPerformance.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { useListRows } from '../shell/kit/lists/listRows.ts'
import { PageStack } from '../shell/kit/PageStack.tsx'
import { PageButtonLink } from '../shell/links/PageLink.tsx'
import { RefreshButton } from '../shell/refresh/RefreshButton.tsx'
import { FacultyRankings, type RankedTeacher } from './performance/FacultyRankings.tsx'
import { PerformanceTiles } from './performance/PerformanceTiles.tsx'
import { PerformanceTrends } from './performance/PerformanceTrends.tsx'
import { subjectPerformanceAverages } from './performance/performanceFigures.ts'
import { SubjectRankings } from './performance/SubjectRankings.tsx'
import './performance/performance.css'

const toRows = (teachers: TeacherPerformanceRow[]): RankedTeacher[] =>
  teachers.map((teacher) => ({ ...teacher, id: teacher.teacherId }))

export const component = institutePage({}, function TeacherPerformancePage({ instituteId }) {
  const query = useTeacherPerformanceQuery(instituteId)
  const teachers = useListRows(query, toRows)
  const { items } = teachers
  const summary = query.data?.summary
  const subjects = subjectPerformanceAverages(items)
  // A failed request must not look like a school without teachers.
  const unknown = isListKnown(teachers) ? null : unknownFigure(teachers)

  return (
    <AppShell
      eyebrow="Insights"
      title={MODULE_LABELS.performance}
      subtitle={`Operational faculty index · analytics only · exports are in ${MODULE_LABELS.reports}`}
      titleActions={
        <>
          {instituteId && <RefreshButton onRefresh={query.refetch} />}
          <PageButtonLink variant="outline" to="/reports">
            <FileSpreadsheet aria-hidden="true" /> {MODULE_LABELS.reports}
          </PageButtonLink>
        </>
      }
    >
      <PageStack>
        <PerformanceTiles teachers={items} summary={summary} subjectCount={subjects.length} unknown={unknown} />
        <div className="tv-performance">
          <FacultyRankings teachers={teachers} summary={summary} />
          <div className="tv-performance__side">
            <PerformanceTrends months={summary?.monthlyTrend ?? []} unknown={unknown} />
            <SubjectRankings subjects={subjects} unknown={unknown} />
          </div>
        </div>
        <p className="tv-muted tv-text-small">
          Operational Performance Index (OPI) from staff attendance, published marks, homework, diary, and class
          registers — not student feedback. Asia/Kolkata day windows · last 90 days for rating.
        </p>
      </PageStack>
    </AppShell>
  )
})
