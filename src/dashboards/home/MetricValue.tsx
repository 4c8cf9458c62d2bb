/*
 * Turns the state of one metric into what the user sees, keeping the reason or error message in
 * the tooltip.
 */
import { formatNumber } from '../../core/format/numbers.ts'
import type { HomeMetric } from './metric.ts'

export function MetricValue({ metric }: { metric: HomeMetric }) {
  switch (metric.state) {
    case 'loading':
      return <span aria-busy="true">…</span>
    case 'ready':
      // Only numbers get number formatting; other values are rendered as they come.
      return typeof metric.value === 'number' ? formatNumber(metric.value) : metric.value
    case 'unavailable':
      return (
        <span className="tv-muted" title={metric.reason}>
          Not available
        </span>
      )
    case 'error':
      return (
        <span className="tv-danger-text" title={metric.message}>
          Can’t load
        </span>
      )
  }
}
