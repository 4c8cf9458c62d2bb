/*
 * Draws named values as horizontal shares of a common full length and lists the same values in the
 * card's table, both formatted by `valueText`.
 */
import { formatNumber } from '../../core/format/numbers.ts'
import { AnalyticsChartCard } from '../../shell/charts/AnalyticsChartCard.tsx'
import { NamedBars } from '../../shell/charts/NamedBars.tsx'
import { type ChartCardProps } from './chartCards.ts'

interface NamedBarsCardProps extends ChartCardProps {
  /** Column headings of the chart's table. */
  heads: [name: string, value: string]
  bars: { name: string; value: number; color?: string }[]
  /** Value of a full-length bar. Defaults to the highest value. */
  full?: number
}

export function NamedBarsCard({ heads, bars, full, valueText = formatNumber, ...card }: NamedBarsCardProps) {
  // The 1 keeps the divisor usable: without it, no bars would give -Infinity and only zeros would
  // give 0 / 0. Values 20 and 50 without `full` give shares 0.4 and 1; with `full` 100 they give
  // 0.2 and 0.5.
  const longest = full ?? Math.max(1, ...bars.map(({ value }) => value))
  return (
    <AnalyticsChartCard {...card} figures={[heads, ...bars.map(({ name, value }) => [name, valueText(value)])]}>
      <NamedBars bars={bars.map(({ value, ...bar }) => ({ ...bar, share: value / longest, text: valueText(value) }))} />
    </AnalyticsChartCard>
  )
}
