import type { AxisRange } from '../../shell/charts/scale.ts'

/**
 * The range of a chart's axis for rates in percent. It starts at 60, because most rates are close together, or lower if
 * the lowest rate would otherwise have no bar.
 */
export function rateAxis(rates: readonly number[]): AxisRange {
  const lowest = Math.min(100, ...rates)
  return [Math.max(0, Math.min(60, Math.ceil(lowest / 20) * 20 - 20)), 100]
}
