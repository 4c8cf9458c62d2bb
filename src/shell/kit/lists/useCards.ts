import { useState, useSyncExternalStore } from 'react'
import { openDialogs } from '../../appearance/layers.ts'
import { useTextFactor } from '../../appearance/textSize.tsx'
import { unsavedForms } from '../../form/unsaved.ts'
import { useMediaQuery } from '../useMediaQuery.ts'
import { usePrinting } from '../usePrinting.ts'

/**
 * Width that a table can't use, in rem: `MARGIN` for the padding of the page and, from 1024 px, `MENU` for the sidebar.
 */
const MARGIN = 2.125
const MENU = 17

/**
 * Whether a list shows its rows as cards: on phones, and where a table of this width in rem does not fit. Changing
 * between table and cards mounts the rows anew, which would close their dialogs and forms, for instance when a phone is
 * turned while typing. So the change waits while a dialog is open or a form has unsaved changes.
 */
export function useCards(tableWidth = 0) {
  const rem = 16 * useTextFactor()
  const least = (tableWidth + MARGIN) * rem
  const isNarrowScreen = useMediaQuery(
    `screen and (width < ${Math.max(640, least)}px), screen and (width >= 1024px) and (width < ${least + MENU * rem}px)`,
  )
  // Paper is wide enough for a table. The media query alone changes too late: Firefox has already copied the page then,
  // and Chrome has counted its sheets.
  const isPrinting = usePrinting()
  const isNarrow = isNarrowScreen && !isPrinting
  const [isCards, setIsCards] = useState(isNarrow)
  const isWaiting = useSyncExternalStore(
    subscribe,
    () => isCards !== isNarrow && (openDialogs.get().length > 0 || unsavedForms.get() > 0),
  )
  if (isCards !== isNarrow && !isWaiting) setIsCards(isNarrow)
  return isCards
}

function subscribe(onChange: () => void) {
  const ends = [openDialogs.subscribe(onChange), unsavedForms.subscribe(onChange)]
  return () => ends.forEach((end) => end())
}
