interface TooltipEntry {
  name?: string | number
  value?: unknown
  color?: string
  fill?: string
}

interface AnalyticsChartTooltipProps {
  /** Such as "{n} students". */
  formatter?: (name: string, value: number) => string
  /** These come from the chart. */
  active?: boolean
  payload?: readonly TooltipEntry[]
  label?: string | number
}

/** What a chart says of the point under the pointer: `<Tooltip content={<AnalyticsChartTooltip />} />`. */
export function AnalyticsChartTooltip({ active, payload = [], label = '', formatter }: AnalyticsChartTooltipProps) {
  if (!active || payload.length === 0) return null
  return (
    <div className="tv-analytics-tooltip">
      {label !== '' && <p className="tv-strong">{label}</p>}
      {payload.map(({ name = '', value, color, fill }) => {
        const number = Number(value ?? 0)
        return (
          <p key={name} className="tv-analytics-tooltip__entry">
            <span className="tv-analytics-tooltip__dot" style={{ background: color ?? fill ?? 'var(--tv-chart-1)' }} />
            <span className="tv-muted">{name}</span>
            <strong className="tv-analytics-tooltip__value">{formatter?.(String(name), number) ?? number}</strong>
          </p>
        )
      })}
    </div>
  )
}
