import { useEffect } from 'react'
import { openDialogs } from '../../layers.ts'
import { STILL_MS, standStill } from '../lists/useMovedRows.ts'

/** Two taps of a finger on the same button lie no further apart. */
const SAME_PLACE_PX = 24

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

function holdPlace({ clientX, clientY }: PointerEvent) {
  let isHeld = true
  const hold = (event: MouseEvent) => {
    // Who presses elsewhere goes on with something new.
    isHeld &&= Math.hypot(event.clientX - clientX, event.clientY - clientY) < SAME_PLACE_PX
    if (!isHeld) return
    event.preventDefault()
    event.stopPropagation()
  }
  const held = { capture: true, signal: AbortSignal.timeout(STILL_MS) }
  document.addEventListener('mousedown', hold, held)
  document.addEventListener('click', hold, held)
}
