import type { AxisRange } from '../../shell/charts/scale.ts'

/** From 60 on, as most rates differ little. It begins lower where the worst one would have no bar. */
export function rateAxis(rates: readonly number[]): AxisRange {
  const lowest = Math.min(100, ...rates)
  return [Math.max(0, Math.min(60, Math.ceil(lowest / 20) * 20 - 20)), 100]
}
