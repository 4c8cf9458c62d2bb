import type { Viewport } from './floating.ts'

const GAP = 4
const MARGIN = 8

export interface ListPlacement {
  left: number
  width: number
  maxHeight: number
  /** One of the two: the list hangs below its trigger or stands on it. */
  top?: number
  bottom?: number
}

/** Where the list of a select floats, from its trigger's place in the window. */
export function placeSelectList(
  trigger: Pick<DOMRect, 'top' | 'bottom' | 'left' | 'width'>,
  viewport: Viewport,
): ListPlacement {
  const below = viewport.height - trigger.bottom - GAP - MARGIN
  const above = trigger.top - GAP - MARGIN
  const opensUp = below < 160 && above > below
  const limit = Math.min(280, viewport.height - 2 * MARGIN)
  const rightmost = viewport.width - Math.max(trigger.width, 160) - MARGIN
  return {
    left: Math.max(MARGIN, Math.min(trigger.left, rightmost)),
    width: Math.max(trigger.width, 140),
    maxHeight: Math.max(120, Math.min(limit, opensUp ? above : below)),
    ...(opensUp
      ? { bottom: viewport.height + (viewport.covered ?? 0) - trigger.top + GAP }
      : { top: trigger.bottom + GAP }),
  }
}
