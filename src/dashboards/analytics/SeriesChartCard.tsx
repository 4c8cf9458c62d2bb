import { Area, Bar, BarStack, CartesianGrid, ComposedChart, Legend, Tooltip, XAxis, YAxis } from 'recharts'
import { AnalyticsChartCard } from '../../shell/charts/AnalyticsChartCard.tsx'
import { AnalyticsChartTooltip } from '../../shell/charts/AnalyticsChartTooltip.tsx'
import { CHART_AXIS, CHART_GRID, CHART_MARGIN, CHART_SIZE } from '../../shell/charts/chartLook.ts'
import { type ChartCardProps, figureText } from './chartCards.ts'

const ABOVE_BARS = 400
const LONGEST_NAME = 18
const ROUND_TOP: [number, number, number, number] = [4, 4, 0, 0]

/** A month that is left out can be guessed, a class cannot. */
const EVERY_NAME = {
  ...CHART_AXIS,
  interval: 0,
  angle: -45,
  textAnchor: 'end',
  height: 'auto',
  tickFormatter: (name: string) => (name.length > LONGEST_NAME ? `${name.slice(0, LONGEST_NAME)}…` : name),
} as const

interface Series<Row> {
  name: string
  dataKey: keyof Row & string
  color: string
  shape: 'bar' | 'area'
  /** By the axis at the right, where the figures are of another size. */
  isRight?: boolean
}

interface SeriesChartCardProps<Row> extends ChartCardProps {
  rows: Row[]
  /** What the rows are, and where they have their names. */
  rowHead: string
  rowName: keyof Row & string
  series: Series<Row>[]
  /** The bars of a month stand one upon the other. */
  isStacked?: boolean
  /** From 0 to 100. */
  isPercent?: boolean
  axisText?: (value: number) => string
}

/** Bars and areas side by side, for each month or each class. */
export function SeriesChartCard<Row extends object>({
  rows,
  rowHead,
  rowName,
  series,
  isStacked = false,
  isPercent = false,
  axisText,
  valueText = figureText,
  ...card
}: SeriesChartCardProps<Row>) {
  const valueOf = (row: Row, key: keyof Row) => {
    const value = row[key] as number | null
    return value === null ? '—' : valueText(value)
  }
  const axis = {
    ...CHART_AXIS,
    allowDecimals: false,
    domain: isPercent ? [0, 100] : undefined,
  }

  const shapes = series.map(({ name, dataKey, color, shape, isRight }) => {
    const shared = {
      name,
      dataKey: dataKey as string,
      yAxisId: isRight ? 'right' : 'left',
      isAnimationActive: false,
    }
    return shape === 'bar' ? (
      <Bar key={dataKey} {...shared} fill={color} maxBarSize={32} radius={isStacked ? 0 : ROUND_TOP} />
    ) : (
      <Area
        key={dataKey}
        {...shared}
        type="monotone"
        stroke={color}
        strokeWidth={2}
        fill={color}
        // Bars keep their colour behind it.
        fillOpacity={series.length > 1 ? 0.07 : 0.2}
        // A month between two gaps has no line.
        dot={{ r: 2, fill: color, fillOpacity: 1 }}
        zIndex={ABOVE_BARS}
      />
    )
  })

  return (
    <AnalyticsChartCard
      {...card}
      figures={[
        [rowHead, ...series.map(({ name }) => name)],
        ...rows.map((row) => [String(row[rowName]), ...series.map(({ dataKey }) => valueOf(row, dataKey))]),
      ]}
    >
      <ComposedChart responsive aria-label={card.title} style={CHART_SIZE} data={rows} margin={CHART_MARGIN}>
        <CartesianGrid vertical={false} yAxisId="left" {...CHART_GRID} />
        <XAxis dataKey={rowName as string} {...(rowHead === 'Month' ? CHART_AXIS : EVERY_NAME)} />
        <YAxis yAxisId="left" width={axisText ? 52 : 36} tickFormatter={axisText} {...axis} />
        {series.some(({ isRight }) => isRight) && <YAxis yAxisId="right" orientation="right" width={28} {...axis} />}
        <Tooltip content={<AnalyticsChartTooltip formatter={(_, value) => valueText(value)} />} />
        {series.length > 1 && <Legend itemSorter={null} />}
        {isStacked ? <BarStack radius={ROUND_TOP}>{shapes}</BarStack> : shapes}
      </ComposedChart>
    </AnalyticsChartCard>
  )
}
