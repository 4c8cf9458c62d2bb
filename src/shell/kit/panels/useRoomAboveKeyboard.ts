import { type RefObject, useEffect } from 'react'
import { keyboardHeight } from '../../keyboard.ts'

/** Below this a dialog would be all head and buttons: it then stays as it is, partly covered. */
const ROOM_PX = 288

/** Keeps what stands in a full-screen overlay above the phone's keyboard, its buttons and the field that has the focus. */
export function useRoomAboveKeyboard(overlay: RefObject<HTMLElement | null>) {
  useEffect(() => {
    const viewport = window.visualViewport
    if (!viewport) return
    const follow = () => {
      // A page that was pinched larger shows less of itself as well.
      const makesRoom = keyboardHeight() > 0 && viewport.scale === 1 && viewport.height >= ROOM_PX
      // Unlike other edges, a clear border leaves the backdrop whole.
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
