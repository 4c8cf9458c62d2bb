/*
 * Draws attendance rates as bars, each coloured by its band, with lines at the band limits and a
 * legend. The colours of bars, lines and legend all come from bandOf, so a change in the bands
 * reaches the three together. The same bars also supply the table of figures.
 */
import { percentText } from '../../dashboards/analytics/chartCards.ts'
import { AnalyticsChartCard } from '../../shell/charts/AnalyticsChartCard.tsx'
import { AnalyticsChartLegend } from '../../shell/charts/AnalyticsChartLegend.tsx'
import { SeriesChart } from '../../shell/charts/SeriesChart.tsx'
import { bandOf, CRITICAL_RATE, GOOD_RATE } from './bands.ts'
import { rateAxis } from './rateAxis.ts'

interface RateChartProps {
  title: string
  hint: string
  /** What each bar stands for. */
  head: 'Class' | 'Month'
  bars: readonly { name: string; rate: number }[]
}

/**
 * A sample rate from each band fetches its colour: 100 is good, 80 is exactly the lower limit of
 * watch, and 0 is critical.
 */
const good = bandOf(100).fill
const watch = bandOf(CRITICAL_RATE).fill
const LEVELS = [
  { value: GOOD_RATE, color: good },
  { value: CRITICAL_RATE, color: watch },
]
const LEGEND = [
  { label: 'On track', color: good },
  { label: 'Needs attention', color: watch },
  { label: 'Critical', color: bandOf(0).fill },
]

/** Bars coloured by how good the rate is. */
export function RateChart({ title, hint, head, bars }: RateChartProps) {
  // Values and colours are both made from this array in the order of bars, so each colour meets
  // its own bar by position.
  const rates = bars.map(({ rate }) => rate)
  return (
    <AnalyticsChartCard
      title={title}
      hint={hint}
      className="tv-demo-rates"
      empty={bars.length === 0 && 'No classes with students on this device.'}
      figures={[[head, 'Attendance'], ...bars.map(({ name, rate }) => [name, percentText(rate)])]}
    >
      <SeriesChart
        names={bars.map(({ name }) => name)}
        isEveryNamed={head === 'Class'}
        series={[
          {
            name: 'Attendance',
            shape: 'bar',
            color: good,
            colors: rates.map((rate) => bandOf(rate).fill),
            values: rates,
          },
        ]}
        axis={rateAxis(rates)}
        levels={LEVELS}
        axisText={percentText}
        valueText={percentText}
      />
      <AnalyticsChartLegend items={LEGEND} />
    </AnalyticsChartCard>
  )
}
