import { useEffect } from 'react'
import { openDialogs } from '../../layers.ts'
import { STILL_MS, standStill } from '../lists/useMovedRows.ts'

/** Two taps of a finger on the same button lie within it. */
const COVER_PX = 48

const ignoreSecond = (event: MouseEvent) => {
  // In a field that is being typed in, it selects a word.
  const isTyping = event.target instanceof HTMLInputElement && event.target === document.activeElement
  if (event.detail < 2 || isTyping) return
  event.preventDefault()
  event.stopPropagation()
}

/**
 * For a click that has put something else under the pointer. Many people double-click everything, and their second
 * click must not press or focus what they have not seen yet.
 */
export function endDoubleClick() {
  const next = { capture: true, once: true }
  document.addEventListener('mousedown', ignoreSecond, next)
  document.addEventListener('click', ignoreSecond, next)
}

/** For a layer over the page: the second click neither closes what the first has opened nor falls through to the page. */
export function useEndOfDoubleClick() {
  useEffect(() => {
    endDoubleClick()
    return endDoubleClick
  }, [])
}

/**
 * For a dialog that a press closes, perhaps after a while: a second one, of somebody impatient, must press neither what
 * lay under the dialog, on phones the way to another page, nor the next step in its place, which nobody has read yet.
 */
export function useEndOfPresses() {
  useEffect(() => {
    let last: Event | undefined
    const note = (event: Event) => {
      last = event
    }
    const kinds = ['pointerdown', 'keydown']
    for (const kind of kinds) document.addEventListener(kind, note, true)
    const open = openDialogs.get()
    return () => {
      for (const kind of kinds) document.removeEventListener(kind, note, true)
      const next = openDialogs.get().find((dialog) => !open.includes(dialog))
      if (!(last instanceof PointerEvent)) return
      if (next) standStill(next)
      else holdPlace(last)
    }
  }, [])
}

/** With something over it for a moment, the place is seen to be taken, by scripts too. */
function holdPlace({ clientX, clientY }: PointerEvent) {
  const cover = document.createElement('div')
  const [left, top] = [clientX, clientY].map((middle) => `${middle - COVER_PX / 2}px`)
  const size = `${COVER_PX}px`
  Object.assign(cover.style, { position: 'fixed', left, top, width: size, height: size, zIndex: 2_147_483_647 })
  document.body.append(cover)
  setTimeout(() => cover.remove(), STILL_MS)
}
