interface AnalyticsChartTooltipProps {
  label: string
  entries: readonly { name: string; color: string; text: string }[]
}

/** The figures at the point under the pointer. */
export function AnalyticsChartTooltip({ label, entries }: AnalyticsChartTooltipProps) {
  if (entries.length === 0) return null
  return (
    <div className="tv-analytics-tooltip">
      <p className="tv-strong">{label}</p>
      {entries.map(({ name, color, text }) => (
        <p key={name} className="tv-analytics-tooltip__entry">
          <span className="tv-analytics-tooltip__dot" style={{ background: color }} />
          <span className="tv-muted">{name}</span>
          <strong className="tv-analytics-tooltip__value">{text}</strong>
        </p>
      ))}
    </div>
  )
}
