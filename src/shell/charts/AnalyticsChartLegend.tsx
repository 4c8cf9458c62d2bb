interface AnalyticsChartLegendProps {
  items: readonly { label: string; color: string }[]
}

/** For a chart that shows no legend of its own, or one with other entries. */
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
