import './charts.css'
import './donut-chart.css'

interface DonutChartProps {
  parts: readonly { name: string; color: string; value: number; text: string }[]
}

/** Radius of a ring with a circumference of 100, so that lengths along the ring are percentages. */
const RADIUS = 100 / (2 * Math.PI)
const GAP = 0.6

/** A ring that shows the shares of a whole, with their figures beside the ring. */
export function DonutChart({ parts }: DonutChartProps) {
  const shown = parts.filter(({ value }) => value > 0)
  const whole = shown.reduce((sum, { value }) => sum + value, 0)
  const before = (index: number) => shown.slice(0, index).reduce((sum, { value }) => sum + (100 * value) / whole, 0)
  return (
    <div aria-hidden="true" className="tv-donut">
      <svg viewBox="-20 -20 40 40" className="tv-donut__ring">
        {shown.map(({ name, color, value }, index) => {
          const length = Math.max(0.2, (100 * value) / whole - (shown.length > 1 ? GAP : 0))
          return (
            <circle
              key={name}
              r={RADIUS}
              stroke={color}
              strokeDasharray={`${length} ${100 - length}`}
              strokeDashoffset={25 - before(index)}
            />
          )
        })}
      </svg>
      <ul className="tv-donut__parts">
        {parts.map(({ name, color, text }) => (
          <li key={name}>
            <span className="tv-analytics-legend__mark" style={{ background: color }} />
            <span className="tv-muted">{name}</span>
            <strong>{text}</strong>
          </li>
        ))}
      </ul>
    </div>
  )
}
