import { formatNumber } from '../../core/format/numbers.ts'
import './charts.css'
import { type CSSProperties, useState } from 'react'
import { AnalyticsChartLegend } from './AnalyticsChartLegend.tsx'
import { AnalyticsChartTooltip } from './AnalyticsChartTooltip.tsx'
import { ChartLines } from './ChartLines.tsx'
import { type AxisRange, axisTicks, axisTop, heightOnAxis } from './scale.ts'

export interface ChartSeries {
  name: string
  color: string
  /** One colour for each bar, in place of `color`. */
  colors?: readonly string[]
  shape: 'bar' | 'area' | 'line'
  isDashed?: boolean
  /** One value for each of the chart's `names`; null where the value is unknown. */
  values: readonly (number | null)[]
  /** Uses the axis at the right, for figures of another magnitude. */
  isRight?: boolean
  /** Formats the values in the tooltip, for a series whose unit differs from that of the others. */
  valueText?: (value: number) => string
}

export interface SeriesChartProps {
  /** Labels below the chart, from left to right. */
  names: readonly string[]
  /** Shows every name even when there is little room: a missing month can be guessed, a missing class cannot. */
  isEveryNamed?: boolean
  series: readonly ChartSeries[]
  /** Stacks the bars of each name. */
  isStacked?: boolean
  /** Makes the axes run from 0 to 100, unless `axis` or `rightAxis` sets another range. */
  isPercent?: boolean
  /** Range of the left axis, for figures that differ too little to be told apart on an axis from 0. */
  axis?: AxisRange
  rightAxis?: AxisRange
  /** Horizontal lines to compare the figures with, such as a target. */
  levels?: readonly { value: number; color: string }[]
  axisText?: (value: number) => string
  valueText: (value: number) => string
}

/**
 * Bars, areas and lines over months or classes. CSS lays out text and bars, so nothing has to be measured, and a change
 * of width needs no re-render.
 */
export function SeriesChart(props: SeriesChartProps) {
  const { names, isEveryNamed = false, series, isStacked = false, isPercent = false } = props
  const { axisText = formatNumber, valueText, levels = [] } = props
  const bars = series.filter(({ shape }) => shape === 'bar')
  const right = series.filter(({ isRight }) => isRight)
  const fromZero = (own: readonly ChartSeries[]): AxisRange => [0, isPercent ? 100 : axisTop(highest(own, isStacked))]
  const leftAxis = props.axis ?? fromZero(series.filter(({ isRight }) => !isRight))
  const rightAxis = props.rightAxis ?? fromZero(right)
  const axisOf = ({ isRight }: ChartSeries) => (isRight ? rightAxis : leftAxis)

  return (
    <div aria-hidden="true" className="tv-chart">
      <Axis range={leftAxis} textOf={axisText} />
      <div className="tv-chart__plot">
        <div className={isStacked ? 'tv-chart__bars tv-chart__bars--stacked' : 'tv-chart__bars'}>
          {names.map((name, index) => (
            <div key={name} className="tv-chart__column">
              {bars.map((bar) => (
                <div
                  key={bar.name}
                  className="tv-chart__bar"
                  style={{
                    blockSize: `${heightOnAxis(bar.values[index] ?? 0, axisOf(bar))}%`,
                    background: bar.colors?.[index] ?? bar.color,
                  }}
                />
              ))}
            </div>
          ))}
        </div>
        {levels.map(({ value, color }) => (
          <div
            key={value}
            className="tv-chart__level"
            style={{ insetBlockStart: `${100 - heightOnAxis(value, leftAxis)}%`, color }}
          />
        ))}
        <ChartLines series={series.filter(({ shape }) => shape !== 'bar')} axisOf={axisOf} />
        <Pointed names={names} series={series} valueText={valueText} />
      </div>
      {right.length > 0 && <Axis range={rightAxis} textOf={formatNumber} />}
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

function Axis({ range, textOf }: { range: AxisRange; textOf: (value: number) => string }) {
  return (
    <div className="tv-chart__axis">
      {axisTicks(range)
        .toReversed()
        .map((tick) => (
          <span key={tick}>{textOf(tick)}</span>
        ))}
    </div>
  )
}

/** Shows a tooltip with the figures of the month or class under the pointer. */
function Pointed({ names, series, valueText }: Pick<SeriesChartProps, 'names' | 'series' | 'valueText'>) {
  const [index, setIndex] = useState<number | null>(null)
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
            label={names[index]!}
            entries={series.flatMap(({ name, color, values, valueText: ownText = valueText }) => {
              const value = values[index]
              return value == null ? [] : { name, color, text: ownText(value) }
            })}
          />
        </div>
      )}
    </div>
  )
}
