interface AnalyticsChartLegendProps {
  items: readonly { label: string; color: string }[]
}

/** Lists the colours of a chart with their names, for a chart that has no legend of its own or needs other entries. */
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
