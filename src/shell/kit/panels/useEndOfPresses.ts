import { useEffect } from 'react'
import { openDialogs } from '../../appearance/layers.ts'
import { blockPressesBriefly, STILL_MS } from '../lists/useMovedRows.ts'

/** Width and height of the cover, large enough for a second tap at the same place. */
const COVER_PX = 48

/**
 * For a dialog that is closed by a press, perhaps after a while. An impatient second press must not reach the page
 * under the dialog, where phones have their navigation, nor the next dialog, which the user has not read yet.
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
      if (next) blockPressesBriefly(next)
      else holdPlace(last)
    }
  }, [])
}

/**
 * Covers the place of the press for a moment. Scripts, such as browser tests, can then see that the place is covered.
 */
function holdPlace({ clientX, clientY }: PointerEvent) {
  const cover = document.createElement('div')
  const [left, top] = [clientX, clientY].map((middle) => `${middle - COVER_PX / 2}px`)
  const size = `${COVER_PX}px`
  Object.assign(cover.style, { position: 'fixed', left, top, width: size, height: size, zIndex: 2_147_483_647 })
  document.body.append(cover)
  setTimeout(() => cover.remove(), STILL_MS)
}
