import { useEffect } from 'react'
import { openDialogs } from '../../layers.ts'
import { STILL_MS, standStill } from '../lists/useMovedRows.ts'

/** Two taps of a finger on the same button lie within it. */
const COVER_PX = 48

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
