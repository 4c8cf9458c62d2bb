/*
 * Turns rows of records into the column-wise series that `SeriesChart` draws and into the rows of
 * the card's table. Callers name the keys to read, and the names, values and table cells all
 * follow the order of `rows`, so one index means the same row everywhere.
 */
import { formatNumber } from '../../core/format/numbers.ts'
import { AnalyticsChartCard } from '../../shell/charts/AnalyticsChartCard.tsx'
import { type ChartSeries, SeriesChart, type SeriesChartProps } from '../../shell/charts/SeriesChart.tsx'
import { type ChartCardProps } from './chartCards.ts'

/**
 * Describes a series by the key to read from each row; the component works out `values` from it.
 */
interface Series<Row> extends Omit<ChartSeries, 'values'> {
  dataKey: keyof Row & string
}

type ChartLook = Pick<SeriesChartProps, 'isStacked' | 'isPercent' | 'axis' | 'rightAxis' | 'levels' | 'axisText'>

interface SeriesChartCardProps<Row> extends ChartCardProps, ChartLook {
  rows: Row[]
  /** Heading of the table column with the rows' names. `rowName` is the key that holds these names. */
  rowHead: 'Month' | 'Term' | 'Class'
  rowName: keyof Row & string
  series: Series<Row>[]
}

/** Chart with several series per month, term or class. */
export function SeriesChartCard<Row extends object>({
  rows,
  rowHead,
  rowName,
  series,
  isStacked,
  isPercent,
  axis,
  rightAxis,
  levels,
  axisText,
  valueText = formatNumber,
  ...card
}: SeriesChartCardProps<Row>) {
  const names = rows.map((row) => String(row[rowName]))
  // The cast is unchecked: `dataKey` may be any string key of the row, so callers must pick one
  // that holds numbers or null.
  const drawn = series.map(({ dataKey, ...own }) => ({
    ...own,
    values: rows.map((row) => row[dataKey] as number | null),
  }))
  // Builds the table cells of one row by picking the same index from every series. With values
  // [80, null], index 0 gives the formatted 80 and index 1 a dash; 0 is formatted as a number. A
  // series' own `valueText` wins over the card's.
  const textAt = (index: number) =>
    drawn.map(({ values: { [index]: value }, valueText: own = valueText }) => (value == null ? '—' : own(value)))
  return (
    <AnalyticsChartCard
      {...card}
      figures={[[rowHead, ...series.map(({ name }) => name)], ...names.map((name, index) => [name, ...textAt(index)])]}
    >
      <SeriesChart
        names={names}
        isEveryNamed={rowHead === 'Class'}
        series={drawn}
        isStacked={isStacked}
        isPercent={isPercent}
        axis={axis}
        rightAxis={rightAxis}
        levels={levels}
        axisText={axisText}
        valueText={valueText}
      />
    </AnalyticsChartCard>
  )
}
