/** Lines between the foot and the top of a chart. Both axes have as many, so that they share them. */
const INTERVALS = 4

const ROUND_STEPS = [1, 2, 2.5, 3, 4, 5, 6, 8, 10]

/** The top of an axis that holds the value: four round steps, of whole numbers alone. */
export function axisTop(highest: number): number {
  const least = Math.max(1, highest / INTERVALS)
  const power = 10 ** Math.floor(Math.log10(least))
  const step = ROUND_STEPS.find((round) => round * power >= least)! * power
  return INTERVALS * Math.ceil(step)
}

/** What an axis shows, from its foot to its top. */
export type AxisRange = readonly [foot: number, top: number]

export const axisTicks = ([foot, top]: AxisRange) =>
  Array.from({ length: INTERVALS + 1 }, (_, tick) => foot + ((top - foot) / INTERVALS) * tick)

/** In percent of the chart's height. */
export const heightOnAxis = (value: number, [foot, top]: AxisRange) =>
  Math.max(0, (100 * (value - foot)) / (top - foot))
