import type { ChartSeries } from './SeriesChart.tsx'
import { type AxisRange, heightOnAxis } from './scale.ts'

interface ChartLinesProps {
  series: readonly ChartSeries[]
  axisOf: (series: ChartSeries) => AxisRange
}

/**
 * Draws the lines of a chart, and fills the area below a series of the shape "area". The drawing is stretched to fill
 * the chart, but its lines keep their width.
 */
export function ChartLines({ series, axisOf }: ChartLinesProps) {
  const [first] = series
  if (!first) return null
  return (
    <svg
      viewBox={`0 0 ${first.values.length} 100`}
      preserveAspectRatio="none"
      // Tools that measure page changes recognise a drawn chart by the class `recharts-surface`.
      className="tv-chart__lines recharts-surface"
    >
      {series.map((own) => {
        const runs = runsOf(own.values, axisOf(own))
        return (
          <g key={own.name} style={{ color: own.color }}>
            {own.shape === 'area' && <path className="tv-chart__area" d={runs.map(areaBelow).join('')} />}
            <path
              className="tv-chart__line"
              d={runs.map(lineThrough).join('')}
              strokeDasharray={own.isDashed ? '6 4' : undefined}
            />
            <path className="tv-chart__dots" d={runs.flat().map(dotAt).join('')} />
          </g>
        )
      })}
    </svg>
  )
}

type Point = readonly [x: number, y: number]

const lineThrough = (run: Point[]) => `M${run.map(([x, y]) => `${x} ${y}`).join('L')}`
const areaBelow = (run: Point[]) => `${lineThrough(run)}L${run.at(-1)![0]} 100L${run[0]![0]} 100Z`
/**
 * The path of a dot: a line so short that only its round ends are visible. Not of length 0, because Safari would stretch
 * the ends with the drawing.
 */
const dotAt = ([x, y]: Point) => `M${x} ${y}h.001`

/** Returns the points of a line, split into separate runs where a value is missing. */
function runsOf(values: ChartSeries['values'], axis: AxisRange): Point[][] {
  const runs: Point[][] = [[]]
  values.forEach((value, index) => {
    if (value === null) runs.push([])
    else runs.at(-1)!.push([index + 0.5, 100 - heightOnAxis(value, axis)])
  })
  return runs.filter((run) => run.length > 0)
}
