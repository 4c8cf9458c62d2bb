import { useState, useSyncExternalStore } from 'react'
import { openDialogs } from '../../appearance/layers.ts'
import { useTextFactor } from '../../appearance/textSize.tsx'
import { unsavedForms } from '../../form/unsaved.ts'
import { useMediaQuery } from '../useMediaQuery.ts'

/** Width beside a table, in rem: the padding of the page and, from 1024 px, the menu. */
const MARGIN = 2.125
const MENU = 17

/**
 * Whether a list shows its rows as cards: on phones, and where a table of this width in rem does not fit. A switch
 * mounts the rows anew and would close their dialogs and forms, for instance when a phone is turned while typing. So it
 * waits until all of them are closed.
 */
export function useCards(tableWidth = 0) {
  const rem = 16 * useTextFactor()
  const least = (tableWidth + MARGIN) * rem
  const isNarrow = useMediaQuery(
    // Only for screens, because paper is wide enough.
    `screen and (width < ${Math.max(640, least)}px), screen and (width >= 1024px) and (width < ${least + MENU * rem}px)`,
  )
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
