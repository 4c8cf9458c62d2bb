import type { Viewport } from './floating.ts'

const MARGIN = 8

/** Right edge under right edge, below the button or, where the window ends, above it. */
export function placeRowMenu(
  button: Pick<DOMRect, 'top' | 'bottom' | 'right'>,
  viewport: Viewport,
  { menuWidth, menuHeight, gap }: { menuWidth: number; menuHeight: number; gap: number },
): { top: number; left: number } {
  const opensUp = button.bottom + gap + menuHeight > viewport.height && button.top > menuHeight
  return {
    top: opensUp ? button.top - menuHeight - gap : button.bottom + gap,
    left: Math.min(Math.max(MARGIN, button.right - menuWidth), viewport.width - menuWidth - MARGIN),
  }
}
