import './month-bars.css'
import type { CSSProperties } from 'react'

interface MonthBar {
  /** Tooltip of the bar. Also its key, so it must be unique. */
  title: string
  /** Text under the bar, such as the month. */
  label: string
  /** Figure above the bar. Leave it out where the bars are too narrow for it. */
  value?: string
  /** Height of the bar, from 0 to 1. */
  share: number
}

/** A few bars with their figures above them, for an `AnalyticsChartCard`. */
export function MonthBars({ bars }: { bars: readonly MonthBar[] }) {
  return (
    <div aria-hidden="true" className="tv-month-bars">
      {bars.map(({ title, label, value, share }) => (
        <div key={title} title={title}>
          <div className="tv-month-bars__room">
            {value}
            <div className="tv-month-bars__bar" style={{ '--tv-month-share': share } as CSSProperties} />
          </div>
          {label}
        </div>
      ))}
    </div>
  )
}
