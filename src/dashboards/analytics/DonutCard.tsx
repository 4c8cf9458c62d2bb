/*
 * Draws labelled counts as a donut and passes the same counts to the card as table rows, so both
 * come from one list in one order.
 */
import { formatNumber } from '../../core/format/numbers.ts'
import type { LabelCount } from '../../data/dashboards/analytics.ts'
import { AnalyticsChartCard } from '../../shell/charts/AnalyticsChartCard.tsx'
import { chartColor } from '../../shell/charts/chartLook.ts'
import { DonutChart } from '../../shell/charts/DonutChart.tsx'
import { type ChartCardProps } from './chartCards.ts'

interface DonutCardProps extends ChartCardProps {
  counts: LabelCount[]
}

/**
 * `valueText` shapes only the table, while the slices use `formatNumber`. Colours go by position:
 * the first count gets `chartColor(0)`, so reordering the counts recolours them.
 */
export function DonutCard({ counts, valueText = formatNumber, ...card }: DonutCardProps) {
  return (
    <AnalyticsChartCard
      {...card}
      figures={[['Status', 'Count'], ...counts.map(({ label, count }) => [label, valueText(count)])]}
    >
      <DonutChart
        parts={counts.map(({ label, count }, index) => ({
          name: label,
          value: count,
          text: formatNumber(count),
          color: chartColor(index),
        }))}
      />
    </AnalyticsChartCard>
  )
}
