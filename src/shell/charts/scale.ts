/** Lines between the foot and the top of a chart. Both axes have as many, so that they share them. */
export const INTERVALS = 4

const ROUND_STEPS = [1, 2, 2.5, 3, 4, 5, 6, 8, 10]

/** The top of an axis that holds the value: four round steps, of whole numbers alone. */
export function axisTop(highest: number): number {
  const least = Math.max(1, highest / INTERVALS)
  const power = 10 ** Math.floor(Math.log10(least))
  const step = ROUND_STEPS.find((round) => round * power >= least)! * power
  return INTERVALS * Math.ceil(step)
}

export const axisTicks = (top: number) => Array.from({ length: INTERVALS + 1 }, (_, tick) => (top / INTERVALS) * tick)
