import { useEffect, useEffectEvent, useLayoutEffect, useState } from 'react'
import { keyboardHeight } from '../keyboard.ts'
import { endDoubleClick } from './doubleClick.ts'

/** Floating menus that are open, the topmost last: Escape closes only that one. */
const openMenus: object[] = []

/** A dialog primitive leaves Escape and outside presses to the menus that opened from it. */
export const hasOpenMenu = () => openMenus.length > 0

/** Closes a floating menu on Escape and on a press outside of it. The listeners exist only while it is open. */
export function useDismiss(open: boolean, isInside: (target: Node) => boolean, close: () => void) {
  const onKeyDown = useEffectEvent((event: KeyboardEvent, menu: object) => {
    if (event.key === 'Escape' && openMenus.at(-1) === menu) close()
  })
  const onPointerDown = useEffectEvent((event: PointerEvent) => {
    if (event.target instanceof Node && !isInside(event.target)) close()
  })

  useEffect(() => {
    if (!open) return
    // The second click closes no menu that the first has opened, and presses nothing below one that it has closed.
    endDoubleClick()
    const menu = {}
    openMenus.push(menu)
    const onKey = (event: KeyboardEvent) => onKeyDown(event, menu)
    const onPress = (event: PointerEvent) => onPointerDown(event)
    // Captured, so that a row which keeps events to itself does not keep the menu open.
    document.addEventListener('keydown', onKey, true)
    document.addEventListener('pointerdown', onPress, true)
    return () => {
      openMenus.splice(openMenus.indexOf(menu), 1)
      document.removeEventListener('keydown', onKey, true)
      document.removeEventListener('pointerdown', onPress, true)
      endDoubleClick()
    }
  }, [open])
}

/** The part of the window that can be seen. */
export interface Viewport {
  width: number
  height: number
  /** What the keyboard covers below it. */
  covered?: number
}

/**
 * Where a floating menu stands: worked out before it is painted, and again whenever anything scrolls, the window
 * changes or the menu shows something else (`content`).
 */
export function usePlacement<Placement>(
  open: boolean,
  place: (viewport: Viewport) => Placement | null,
  content?: string | number,
): Placement | null {
  const [placement, setPlacement] = useState<Placement | null>(null)
  const isPlaced = placement !== null
  const update = useEffectEvent(() => {
    const covered = keyboardHeight()
    const next = place({ width: window.innerWidth, height: window.innerHeight - covered, covered })
    setPlacement((last) => (JSON.stringify(last) === JSON.stringify(next) ? last : next))
  })

  useLayoutEffect(() => {
    if (!open) return
    const replace = () => update()
    replace()
    window.addEventListener('resize', replace)
    window.visualViewport?.addEventListener('resize', replace)
    // Scroll events do not bubble; capturing catches those of every scroll area.
    document.addEventListener('scroll', replace, true)
    return () => {
      window.removeEventListener('resize', replace)
      window.visualViewport?.removeEventListener('resize', replace)
      document.removeEventListener('scroll', replace, true)
    }
    // Once more when the menu is there and can be measured.
  }, [open, content, isPlaced])

  return open ? placement : null
}
