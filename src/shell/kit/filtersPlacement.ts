import type { Viewport } from './floating.ts'

const GAP = 6
const MARGIN = 8
const MENU_WIDTH = 180
const PANE_GAP = 4

export interface FiltersPlacement {
  /** Both panes hang below their button or stand on it. */
  edge: { top: number } | { bottom: number }
  maxHeight: number
  /** Too narrow for two panes: the menu spans the window and values open inside it. */
  narrow: boolean
  left: number
  width: number
  paneLeft: number
  paneWidth: number
}

/** The menu and its pane stand side by side, and turn to the left as a pair where the right has no room. */
export function placeFiltersMenu(
  trigger: Pick<DOMRect, 'left' | 'right' | 'top' | 'bottom'>,
  viewport: Viewport,
  showsCalendar: boolean,
): FiltersPlacement {
  const below = viewport.height - trigger.bottom - GAP - 12
  const above = trigger.top - GAP - 12
  const opensUp = below < 160 && above > below
  const edge = opensUp
    ? { bottom: viewport.height + (viewport.covered ?? 0) - trigger.top + GAP }
    : { top: trigger.bottom + GAP }
  const maxHeight = Math.max(160, opensUp ? above : below)
  const paneWidth = showsCalendar ? 288 : 220
  if (viewport.width < 640) {
    const width = viewport.width - 2 * MARGIN
    return { edge, maxHeight, narrow: true, left: MARGIN, width, paneLeft: MARGIN, paneWidth: width }
  }

  const flips = viewport.width - trigger.left - MARGIN < MENU_WIDTH + paneWidth + 12
  const left = flips
    ? Math.max(MARGIN, trigger.right - MENU_WIDTH)
    : Math.min(trigger.left, viewport.width - MENU_WIDTH - MARGIN)
  const beside = flips ? left - paneWidth - PANE_GAP : left + MENU_WIDTH + PANE_GAP
  const paneLeft = Math.max(MARGIN, Math.min(beside, viewport.width - paneWidth - MARGIN))
  return { edge, maxHeight, narrow: false, left, width: MENU_WIDTH, paneLeft, paneWidth }
}
