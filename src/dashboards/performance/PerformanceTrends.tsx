import type { TeacherPerformanceSummary } from '../../data/dashboards/teacherPerformance.ts'
import { AnalyticsChartCard } from '../../shell/charts/AnalyticsChartCard.tsx'
import { MonthBars } from '../../shell/charts/MonthBars.tsx'
import { FULL_RATING } from './performanceFigures.ts'

interface PerformanceTrendsProps {
  months: TeacherPerformanceSummary['monthlyTrend']
  /** Shown instead of the figures while loading or after a failure. */
  unknown: string | null
}

/** The value of a month, or "—" for a month without data, whose value is 0 or null. */
const valueText = (value: number | null, decimals: number) => (value ? value.toFixed(decimals) : '—')

export function PerformanceTrends({ months, unknown }: PerformanceTrendsProps) {
  const highest = Math.max(FULL_RATING, ...months.map(({ value }) => value))
  return (
    <AnalyticsChartCard
      title="Performance trends"
      hint="Continuous last 7 months · institute average OPI"
      empty={months.length === 0 && (unknown ?? 'Trend chart builds as teachers accumulate operational activity.')}
      figures={[['Month', 'Average OPI'], ...months.map(({ label, value }) => [label, valueText(value, 2)])]}
    >
      <MonthBars
        bars={months.map(({ label, value }) => ({
          title: `${label}: ${valueText(value, 2)}`,
          label,
          value: valueText(value, 1),
          share: value / highest,
        }))}
      />
    </AnalyticsChartCard>
  )
}
