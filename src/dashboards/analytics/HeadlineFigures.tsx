/*
 * Reduces a chart series to four headline figures and shows each in its own card, formatted as a
 * percentage, rupees or a plain number.
 */
import { Banknote, CalendarOff, NotebookPen, Percent } from 'lucide-react'
import { formatInr } from '../../core/format/money.ts'
import { formatNumber } from '../../core/format/numbers.ts'
import type { AnalyticsSeries } from '../../data/dashboards/analytics.ts'
import { analyticsHeadlineFigures } from '../../data/dashboards/analyticsFigures.ts'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'

export function HeadlineFigures({ series }: { series: AnalyticsSeries }) {
  // The average can be null, which is shown as a dash. The check is against null and not for
  // falsiness, so a real average of 0 still reads "0%".
  const { avgPresentPct, feesCollected, leaveRequested, homeworkCreated } = analyticsHeadlineFigures(series)
  return (
    <KpiGrid>
      <KpiCard label="Avg present %" value={avgPresentPct === null ? '—' : `${avgPresentPct}%`} icon={<Percent />} />
      <KpiCard label="Fees collected" value={formatInr(feesCollected)} icon={<Banknote />} />
      <KpiCard label="Leave requests" value={formatNumber(leaveRequested)} icon={<CalendarOff />} />
      <KpiCard label="Homework created" value={formatNumber(homeworkCreated)} icon={<NotebookPen />} />
    </KpiGrid>
  )
}
