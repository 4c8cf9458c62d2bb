import { Banknote, CalendarOff, NotebookPen, Percent } from 'lucide-react'
import { formatInr } from '../../core/format/money.ts'
import type { AnalyticsSeries } from '../../data/analytics.ts'
import { analyticsHeadlineFigures } from '../../data/analyticsFigures.ts'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { figureText } from './chartCards.ts'

export function HeadlineFigures({ series }: { series: AnalyticsSeries }) {
  const { avgPresentPct, feesCollected, leaveRequested, homeworkCreated } = analyticsHeadlineFigures(series)
  return (
    <KpiGrid>
      <KpiCard label="Avg present %" value={avgPresentPct === null ? '—' : `${avgPresentPct}%`} icon={<Percent />} />
      <KpiCard label="Fees collected" value={formatInr(feesCollected)} icon={<Banknote />} />
      <KpiCard label="Leave requests" value={figureText(leaveRequested)} icon={<CalendarOff />} />
      <KpiCard label="Homework created" value={figureText(homeworkCreated)} icon={<NotebookPen />} />
    </KpiGrid>
  )
}
