interface AnalyticsChartLegendProps {
  items: readonly { label: string; color: string }[]
}

/** Under a chart whose own legend would not do. */
export function AnalyticsChartLegend({ items }: AnalyticsChartLegendProps) {
  return (
    <ul className="tv-analytics-legend">
      {items.map(({ label, color }) => (
        <li key={label}>
          <span className="tv-analytics-legend__mark" style={{ background: color }} />
          {label}
        </li>
      ))}
    </ul>
  )
}
