import type { Viewport } from './floating.ts'

const GAP = 6
const MARGIN = 12

export interface PanelPlacement {
  top: number
  left: number
  maxHeight: number
}

const clamp = (value: number, low: number, high: number) => Math.max(low, Math.min(value, high))

/** Where a panel floats next to its field: below it, else above it, else in the middle of the window. */
export function placeDatePanel(
  field: Pick<DOMRect, 'top' | 'bottom' | 'left'>,
  viewport: Viewport,
  panel: { width: number; height: number },
  /** Room below the field that is enough, though the panel then covers some of the field. */
  enough = 220,
): PanelPlacement {
  const below = viewport.height - field.bottom - GAP - MARGIN
  const above = field.top - GAP - MARGIN

  let top = (viewport.height - panel.height) / 2
  if (below >= panel.height || below >= enough) top = field.bottom + GAP
  else if (above >= panel.height) top = field.top - GAP - panel.height

  return {
    top: clamp(top, MARGIN, Math.max(MARGIN, viewport.height - panel.height - MARGIN)),
    left: Math.max(MARGIN, Math.min(field.left, viewport.width - panel.width - MARGIN)),
    maxHeight: viewport.height - 2 * MARGIN,
  }
}
