import { useState, useSyncExternalStore } from 'react'
import { unsavedForms } from '../../form/unsaved.ts'
import { openDialogs } from '../../layers.ts'
import { usePhone } from '../useMediaQuery.ts'

/**
 * Whether a list shows its rows as cards. Another shape makes them anew, and with them the dialogs and forms that they
 * have open. People turn their phone while they type, so the shape waits for the end of that.
 */
export function useCards() {
  const isPhone = usePhone()
  const [isCards, setIsCards] = useState(isPhone)
  const isWaiting = useSyncExternalStore(
    subscribe,
    () => isCards !== isPhone && (openDialogs.get().length > 0 || unsavedForms.get() > 0),
  )
  if (isCards !== isPhone && !isWaiting) setIsCards(isPhone)
  return isCards
}

function subscribe(onChange: () => void) {
  const ends = [openDialogs.subscribe(onChange), unsavedForms.subscribe(onChange)]
  return () => ends.forEach((end) => end())
}
