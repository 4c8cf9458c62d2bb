import type { Drawing, Stroke } from './png.ts'

/** Fine line patterns, as on diplomas, drawn by formula. All lengths are in points. */

const TURN = 2 * Math.PI
const BARE: Stroke = [0, 0]
/** Half a pixel in points. Edges fade over this distance to each side. */
const SOFT = 0.21

/** The length of a vector. Much faster than `Math.hypot`, whose protection against overflow is not needed here. */
const length = (x: number, y: number) => Math.sqrt(x * x + y * y)

const covered = (distance: number) => Math.min(1, Math.max(0, 0.5 - distance / (2 * SOFT)))

/** Combines drawings. Where they overlap, the strongest stroke wins, or the first of equally strong ones. */
export const layers =
  (...drawings: Drawing[]): Drawing =>
  (x, y) => {
    let seen = BARE
    for (const draw of drawings) {
      const stroke = draw(x, y)
      if (stroke[1] > seen[1]) seen = stroke
      if (seen[1] === 1) break
    }
    return seen
  }

/** Makes a drawing lighter. */
export const faint =
  (share: number, draw: Drawing): Drawing =>
  (x, y) => {
    const [ink, amount] = draw(x, y)
    return [ink, amount * share]
  }

interface Sheet {
  width: number
  height: number
}

/** A line around the sheet, `inset` points from its edge. */
export const frameLine =
  ({ width, height }: Sheet, ink: number, inset: number, thickness: number): Drawing =>
  (x, y) => {
    const edge = Math.min(x, y, width - x, height - y)
    return [ink, covered(Math.abs(edge - inset) - thickness / 2)]
  }

interface Waves {
  ink: number
  /** How far the waves swing to each side. */
  swing: number
  count: number
  thickness: number
}

function waveAmount(across: number, angle: number, steepness: number, { swing, count, thickness }: Waves) {
  let amount = 0
  for (let wave = 0; wave < count; wave++) {
    const phase = angle + (wave * TURN) / count
    const slope = swing * steepness * Math.sin(phase)
    const distance = Math.abs(across - swing * Math.cos(phase)) / length(1, slope)
    amount = Math.max(amount, covered(distance - thickness / 2))
  }
  return amount
}

/** A band of waves around the sheet. They meet at the corners. */
export function frameBand({ width, height }: Sheet, inset: number, period: number, waves: Waves): Drawing {
  const periodsOf = (side: number) => 2 * Math.round((side - 2 * inset) / period / 2)
  return (x, y) => {
    const fromSide = Math.min(x, width - x)
    const fromEnd = Math.min(y, height - y)
    const edge = Math.min(fromSide, fromEnd)
    if (Math.abs(edge - inset) > waves.swing + waves.thickness) return BARE
    const [along, side] = fromEnd < fromSide ? [x - width / 2, width] : [y - height / 2, height]
    const steepness = (TURN * periodsOf(side)) / (side - 2 * inset)
    return [waves.ink, waveAmount(edge - inset, along * steepness, steepness, waves)]
  }
}

/** A ring of waves around a point. */
export const rosette =
  (centreX: number, centreY: number, radius: number, petals: number, waves: Waves): Drawing =>
  (x, y) => {
    const right = x - centreX
    const down = y - centreY
    const distance = length(right, down)
    if (Math.abs(distance - radius) > waves.swing + waves.thickness) return BARE
    return [
      waves.ink,
      waveAmount(distance - radius, petals * Math.atan2(down, right), petals / Math.max(1, distance), waves),
    ]
  }

/** A disc, or a ring with the thickness `ring`. `scallops` is the number of waves along its edge. */
export const disc =
  (centreX: number, centreY: number, ink: number, radius: number, { ring = 0, scallops = 0 } = {}): Drawing =>
  (x, y) => {
    const right = x - centreX
    const down = y - centreY
    const distance = length(right, down)
    if (distance > radius * 1.04 + ring + SOFT) return BARE
    const edge = radius * (scallops ? 1 + 0.035 * Math.cos(scallops * Math.atan2(down, right)) : 1)
    const outside = distance - edge
    return [ink, covered(ring ? Math.abs(outside) - ring / 2 : outside)]
  }

export const star =
  (centreX: number, centreY: number, ink: number, radius: number, points = 5): Drawing =>
  (x, y) => {
    const right = x - centreX
    const down = y - centreY
    const distance = length(right, down)
    if (distance > radius + SOFT) return BARE
    const sector = TURN / points
    // Map the angle into half a point of the star, where the edge is a single straight line.
    const turned = Math.atan2(right, -down)
    const angle = Math.abs(turned - sector * Math.round(turned / sector))
    const dent = radius * 0.42
    const edgeX = dent * Math.cos(sector / 2) - radius
    const edgeY = dent * Math.sin(sector / 2)
    const outside =
      ((distance * Math.cos(angle) - radius) * edgeY - distance * Math.sin(angle) * edgeX) / length(edgeX, edgeY)
    return [ink, covered(outside)]
  }

/** An upright or horizontal bar. Upright ones lean by `lean` points to the right for each point down. */
export const bar =
  (ink: number, [left, top, width, height]: readonly [number, number, number, number], lean = 0): Drawing =>
  (x, y) => {
    const across = Math.abs(x - lean * (y - top) - left - width / 2) - width / 2
    const down = Math.abs(y - top - height / 2) - height / 2
    return [ink, covered(Math.max(across / length(1, lean), down))]
  }

/** Shows a drawing only inside `area`. */
export const within =
  (area: Drawing, draw: Drawing): Drawing =>
  (x, y) => {
    const stroke = draw(x, y)
    return stroke[1] > 0 && area(x, y)[1] === 1 ? stroke : BARE
  }
