import { type RefObject, useEffect } from 'react'
import { keyboardHeight } from '../../phone/keyboard.ts'

/**
 * With less height than this, only header and buttons would fit. The dialog then keeps its size and is partly covered.
 */
const ROOM_PX = 288

/** Keeps the content of a full-screen overlay above the phone's keyboard, with its buttons and the focused field. */
export function useRoomAboveKeyboard(overlay: RefObject<HTMLElement | null>) {
  useEffect(() => {
    const viewport = window.visualViewport
    if (!viewport) return
    const follow = () => {
      // Zooming in with two fingers also makes the visible part of the page smaller.
      const makesRoom = keyboardHeight() > 0 && viewport.scale === 1 && viewport.height >= ROOM_PX
      // A transparent border, because the backdrop also fills the area under it.
      const keepFree = (edge: string, px: number) =>
        overlay.current?.style.setProperty(edge, makesRoom ? `${px}px solid transparent` : '')
      keepFree('border-block-start', viewport.offsetTop)
      keepFree('border-block-end', keyboardHeight())
      if (makesRoom) overlay.current?.querySelector(':focus')?.scrollIntoView({ block: 'nearest' })
    }
    follow()
    viewport.addEventListener('resize', follow)
    return () => viewport.removeEventListener('resize', follow)
  }, [overlay])
}
