import { Legend, Pie, PieChart, Tooltip } from 'recharts'
import type { LabelCount } from '../../data/analytics.ts'
import { AnalyticsChartCard } from '../../shell/charts/AnalyticsChartCard.tsx'
import { AnalyticsChartTooltip } from '../../shell/charts/AnalyticsChartTooltip.tsx'
import { CHART_SIZE, chartColor } from '../../shell/charts/chartLook.ts'
import { type ChartCardProps, figureText } from './chartCards.ts'

interface DonutCardProps extends ChartCardProps {
  counts: LabelCount[]
}

export function DonutCard({ counts, valueText = figureText, ...card }: DonutCardProps) {
  return (
    <AnalyticsChartCard
      {...card}
      figures={[['Status', 'Count'], ...counts.map(({ label, count }) => [label, valueText(count)])]}
    >
      <PieChart responsive aria-label={card.title} style={CHART_SIZE}>
        <Pie
          data={counts.map((entry, index) => ({ ...entry, fill: chartColor(index) }))}
          nameKey="label"
          dataKey="count"
          innerRadius={50}
          outerRadius={78}
          paddingAngle={2}
          stroke="none"
          isAnimationActive={false}
        />
        <Tooltip content={<AnalyticsChartTooltip formatter={(_, value) => valueText(value)} />} />
        <Legend itemSorter={null} />
      </PieChart>
    </AnalyticsChartCard>
  )
}
