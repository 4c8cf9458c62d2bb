import { formatNumber } from '../../core/format/numbers.ts'
import './charts.css'
import { type CSSProperties, useState } from 'react'
import { AnalyticsChartLegend } from './AnalyticsChartLegend.tsx'
import { AnalyticsChartTooltip } from './AnalyticsChartTooltip.tsx'
import { ChartLines } from './ChartLines.tsx'
import { axisTicks, axisTop } from './scale.ts'

export interface ChartSeries {
  name: string
  color: string
  shape: 'bar' | 'area'
  /** One for each name. Null: nobody knows. */
  values: readonly (number | null)[]
  /** By the axis at the right, where the figures are of another size. */
  isRight?: boolean
}

interface SeriesChartProps {
  /** Below the chart, from left to right. */
  names: readonly string[]
  /** A month that is left out can be guessed, a class cannot. */
  isEveryNamed?: boolean
  series: readonly ChartSeries[]
  /** The bars of a name stand one upon the other. */
  isStacked?: boolean
  /** From 0 to 100. */
  isPercent?: boolean
  axisText?: (value: number) => string
  valueText: (value: number) => string
}

/**
 * Bars and areas over months or classes. Text and bars are laid out by the style sheet, so that nothing has to be
 * measured, and a change of width draws nothing anew.
 */
export function SeriesChart(props: SeriesChartProps) {
  const { names, isEveryNamed = false, series, isStacked = false, isPercent = false } = props
  const { axisText = formatNumber, valueText } = props
  const bars = series.filter(({ shape }) => shape === 'bar')
  const right = series.filter(({ isRight }) => isRight)
  const topOf = (own: readonly ChartSeries[]) => (isPercent ? 100 : axisTop(highest(own, isStacked)))
  const leftTop = topOf(series.filter(({ isRight }) => !isRight))
  const rightTop = topOf(right)
  const topFor = ({ isRight }: ChartSeries) => (isRight ? rightTop : leftTop)

  return (
    <div aria-hidden="true" className="tv-chart">
      <Axis top={leftTop} textOf={axisText} />
      <div className="tv-chart__plot">
        <div className={isStacked ? 'tv-chart__bars tv-chart__bars--stacked' : 'tv-chart__bars'}>
          {names.map((name, index) => (
            <div key={name} className="tv-chart__column">
              {bars.map((bar) => (
                <div
                  key={bar.name}
                  className="tv-chart__bar"
                  style={{ blockSize: `${(100 * (bar.values[index] ?? 0)) / topFor(bar)}%`, background: bar.color }}
                />
              ))}
            </div>
          ))}
        </div>
        <ChartLines series={series.filter(({ shape }) => shape === 'area')} topFor={topFor} />
        <Pointed names={names} series={series} valueText={valueText} />
      </div>
      {right.length > 0 && <Axis top={rightTop} textOf={formatNumber} />}
      <div
        className={isEveryNamed ? 'tv-chart__names tv-chart__names--all' : 'tv-chart__names'}
        data-many={names.length > 6 || undefined}
      >
        {names.map((name) => (
          <span key={name}>
            <span>{name}</span>
          </span>
        ))}
      </div>
      {series.length > 1 && <AnalyticsChartLegend items={series.map(({ name, color }) => ({ label: name, color }))} />}
    </div>
  )
}

function highest(series: readonly ChartSeries[], isStacked: boolean) {
  const values = series.map((own) => own.values.map((value) => value ?? 0))
  if (!isStacked) return Math.max(0, ...values.flat())
  return Math.max(0, ...(values[0] ?? []).map((_, index) => values.reduce((sum, own) => sum + own[index]!, 0)))
}

function Axis({ top, textOf }: { top: number; textOf: (value: number) => string }) {
  return (
    <div className="tv-chart__axis">
      {axisTicks(top)
        .toReversed()
        .map((tick) => (
          <span key={tick}>{textOf(tick)}</span>
        ))}
    </div>
  )
}

/** The figures of the name under the pointer. */
function Pointed({ names, series, valueText }: Pick<SeriesChartProps, 'names' | 'series' | 'valueText'>) {
  const [index, setIndex] = useState<number | null>(null)
  const known = index === null ? [] : series.filter(({ values }) => values[index] != null)
  return (
    <div
      className="tv-chart__pointer"
      onPointerMove={({ currentTarget, clientX }) => {
        const { left, width } = currentTarget.getBoundingClientRect()
        const at = Math.floor(((clientX - left) / width) * names.length)
        setIndex(Math.min(Math.max(0, at), names.length - 1))
      }}
      onPointerLeave={() => setIndex(null)}
    >
      {index !== null && (
        <div
          className="tv-chart__pointed"
          style={
            { '--tv-chart-at': (index + 0.5) / names.length, '--tv-chart-share': 1 / names.length } as CSSProperties
          }
        >
          <AnalyticsChartTooltip
            active
            label={names[index]}
            payload={known.map(({ name, color, values }) => ({ name, color, value: values[index] }))}
            formatter={(_, value) => valueText(value)}
          />
        </div>
      )}
    </div>
  )
}
