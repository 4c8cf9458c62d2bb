/*
 * Charts the attendance marks of each month from the institute's yearly analytics series. The same
 * months feed the bars and the table of figures, so both show the same numbers.
 */
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAnalyticsSeriesQuery } from '../../data/dashboards/analytics.ts'
import { AnalyticsChartCard } from '../../shell/charts/AnalyticsChartCard.tsx'
import { MonthBars } from '../../shell/charts/MonthBars.tsx'

export function MonthlyMarksCard({ instituteId }: { instituteId: Uuid | null }) {
  const { data, isLoading } = useAnalyticsSeriesQuery(instituteId, 'year')
  const months = data?.series?.attendanceMonthly ?? []
  // The busiest month gets the full height: with 50 and 200 marks, the shares are 0.25 and 1. The
  // 1 keeps the divisor positive when there are no months or none has marks.
  const highest = Math.max(1, ...months.map(({ markCount }) => markCount))
  // Null means that the month has no percentage, which differs from 0%.
  const shareText = (presentPct: number | null) => (presentPct === null ? '—' : `${presentPct}%`)

  return (
    <AnalyticsChartCard
      title="Monthly attendance marks"
      hint={
        months.length > 0 ? 'From institute analytics series' : isLoading ? '…' : 'No monthly attendance trends yet'
      }
      empty={months.length === 0 && (isLoading ? '…' : 'No attendance marks in the selected analytics range.')}
      figures={[
        ['Month', 'Marks', 'Present'],
        ...months.map(({ month, markCount, presentPct }) => [month, markCount, shareText(presentPct)]),
      ]}
    >
      <MonthBars
        bars={months.map(({ month, markCount, presentPct }) => ({
          title: `${month}: ${markCount} marks · ${shareText(presentPct)} present`,
          label: month.slice(5, 7),
          share: markCount / highest,
        }))}
      />
    </AnalyticsChartCard>
  )
}
