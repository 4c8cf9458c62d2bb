/**
 * Attributes for the button of the `FloatingPanel` with this id. The browser then leaves it to the button to close the
 * panel.
 */
export const opensPanel = (id: string, open: boolean) =>
  ({
    popoverTarget: id,
    popoverTargetAction: 'show',
    'aria-expanded': open,
    'aria-controls': open ? id : undefined,
  }) as const

const EDGE = 8
const LEAST_HEIGHT = 120

export interface PlacementRules {
  gap?: number
  /** Aligns the right edge of the panel with that of its anchor, instead of the left edges. */
  atEnd?: boolean
  /** Maximum height. A higher panel scrolls. */
  limit?: number
  /** Where there is little room, the panel covers its anchor rather than scroll. */
  mayCover?: boolean
}

interface Viewport {
  width: number
  height: number
  /** Height at the bottom that the on-screen keyboard covers. */
  covered?: number
}

/**
 * Returns the position of a panel inside the window: below its anchor, or above the anchor if the panel does not fit
 * below and has more room above.
 */
export function placePanel(
  anchor: Pick<DOMRect, 'top' | 'bottom' | 'left' | 'right'>,
  panel: { width: number; height: number },
  viewport: Viewport,
  { gap = 4, atEnd = false, limit = Number.POSITIVE_INFINITY, mayCover = false }: PlacementRules = {},
) {
  const height = Math.min(panel.height, limit)
  const below = viewport.height - anchor.bottom - gap - EDGE
  const above = anchor.top - gap - EDGE
  const standsAbove = below < height && above > below
  const room = standsAbove ? above : below

  const rightmost = viewport.width - panel.width - EDGE
  const left = Math.max(EDGE, Math.min(atEnd ? anchor.right - panel.width : anchor.left, rightmost))
  if (mayCover && room < height) {
    return { left, top: Math.max(EDGE, viewport.height - height - EDGE), maxHeight: viewport.height - 2 * EDGE }
  }
  const maxHeight = Math.max(LEAST_HEIGHT, Math.min(room, limit))
  return standsAbove
    ? { left, bottom: viewport.height + (viewport.covered ?? 0) - anchor.top + gap, maxHeight }
    : { left, top: anchor.bottom + gap, maxHeight }
}
