/*
 * Draws one horizontal bar per subject with its average percentage, and gives the card the same
 * figures as a table. The card's `empty` message depends on `hasSubjectAveragesData`, not on the
 * length of the list. The value axis is fixed at 0 to 100, so bar lengths stay comparable between
 * ranges and institutes instead of stretching to the best subject.
 */
import { Bar, BarChart, CartesianGrid, Tooltip, XAxis, YAxis } from 'recharts'
import type { AnalyticsSeries } from '../../data/analytics.ts'
import { hasSubjectAveragesData } from '../../data/analyticsFigures.ts'
import { AnalyticsChartCard } from '../../shell/charts/AnalyticsChartCard.tsx'
import { AnalyticsChartTooltip } from '../../shell/charts/AnalyticsChartTooltip.tsx'
import { ANALYTICS_CHART_HEIGHT, CHART_AXIS, CHART_GRID, chartColor } from '../../shell/charts/chartLook.ts'
import { percentText } from './chartCards.ts'

const TITLE = 'Subject averages'
/**
 * Height given to each subject in the chart. The chart is never lower than
 * `ANALYTICS_CHART_HEIGHT` and grows once the subjects need more: 20 subjects ask for 20 * 18 + 40
 * = 400. Together with `interval={0}`, which stops the axis from skipping labels, this leaves room
 * for each name.
 */
const LINE_HEIGHT = 18

export function SubjectAveragesCard({ series }: { series: AnalyticsSeries }) {
  const subjects = series.subjectAverages
  return (
    <AnalyticsChartCard
      title={TITLE}
      hint="Published mark scores as % of max_marks · published_at in selected range"
      empty={!hasSubjectAveragesData(series) && 'No published mark scores yet.'}
      figures={[['Subject', 'Avg %'], ...subjects.map(({ subjectName, avgPct }) => [subjectName, percentText(avgPct)])]}
    >
      <BarChart
        responsive
        aria-label={TITLE}
        layout="vertical"
        // Every subject keeps its name.
        style={{ inlineSize: '100%', blockSize: Math.max(ANALYTICS_CHART_HEIGHT, subjects.length * LINE_HEIGHT + 40) }}
        data={subjects}
        margin={{ top: 8, right: 16, bottom: 0, left: 8 }}
      >
        <CartesianGrid horizontal={false} {...CHART_GRID} />
        <XAxis type="number" domain={[0, 100]} {...CHART_AXIS} />
        <YAxis type="category" dataKey="subjectName" width={88} interval={0} {...CHART_AXIS} />
        <Tooltip content={<AnalyticsChartTooltip formatter={(_, value) => percentText(value)} />} />
        <Bar name="Avg %" dataKey="avgPct" fill={chartColor(0)} radius={[0, 4, 4, 0]} isAnimationActive={false} />
      </BarChart>
    </AnalyticsChartCard>
  )
}
