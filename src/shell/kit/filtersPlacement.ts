import type { Viewport } from './floating.ts'

const GAP = 6
const MARGIN = 8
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
  /** Large text needs wider panes. */
  textFactor = 1,
): FiltersPlacement {
  const below = viewport.height - trigger.bottom - GAP - 12
  const above = trigger.top - GAP - 12
  const opensUp = below < 160 && above > below
  const edge = opensUp
    ? { bottom: viewport.height + (viewport.covered ?? 0) - trigger.top + GAP }
    : { top: trigger.bottom + GAP }
  const maxHeight = Math.max(160, opensUp ? above : below)
  const menuWidth = 180 * textFactor
  const paneWidth = (showsCalendar ? 288 : 220) * textFactor
  if (viewport.width < 640) {
    const width = viewport.width - 2 * MARGIN
    return { edge, maxHeight, narrow: true, left: MARGIN, width, paneLeft: MARGIN, paneWidth: width }
  }

  const flips = viewport.width - trigger.left - MARGIN < menuWidth + paneWidth + 12
  const left = flips
    ? Math.max(MARGIN, trigger.right - menuWidth)
    : Math.min(trigger.left, viewport.width - menuWidth - MARGIN)
  const beside = flips ? left - paneWidth - PANE_GAP : left + menuWidth + PANE_GAP
  const paneLeft = Math.max(MARGIN, Math.min(beside, viewport.width - paneWidth - MARGIN))
  return { edge, maxHeight, narrow: false, left, width: menuWidth, paneLeft, paneWidth }
}
