/** Number of intervals on an axis. It is the same for the left and the right axis, so that their figures are level. */
const INTERVALS = 4

const ROUND_STEPS = [1, 2, 2.5, 3, 4, 5, 6, 8, 10]

/**
 * Returns the top of an axis from 0 on which the value `highest` fits. The axis has four equal steps, each a round
 * whole number.
 */
export function axisTop(highest: number): number {
  const least = Math.max(1, highest / INTERVALS)
  const power = 10 ** Math.floor(Math.log10(least))
  const step = ROUND_STEPS.find((round) => round * power >= least)! * power
  return INTERVALS * Math.ceil(step)
}

/** The lowest and highest value of an axis. */
export type AxisRange = readonly [foot: number, top: number]

export const axisTicks = ([foot, top]: AxisRange) =>
  Array.from({ length: INTERVALS + 1 }, (_, tick) => foot + ((top - foot) / INTERVALS) * tick)

/** Height at which a value is drawn, in percent of the chart's height. */
export const heightOnAxis = (value: number, [foot, top]: AxisRange) =>
  Math.max(0, (100 * (value - foot)) / (top - foot))
