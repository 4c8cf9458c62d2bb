import { useSyncExternalStore } from 'react'
import { flushSync } from 'react-dom'

let isPrinting = false

function subscribe(onChange: () => void) {
  const follow = ({ type }: Event) => {
    isPrinting = type === 'beforeprint'
    // Firefox copies the page for printing as soon as the event handlers return.
    flushSync(onChange)
  }
  window.addEventListener('beforeprint', follow)
  window.addEventListener('afterprint', follow)
  return () => {
    window.removeEventListener('beforeprint', follow)
    window.removeEventListener('afterprint', follow)
  }
}

/** Whether the page is being printed: long lists then render all their rows. */
export const usePrinting = () => useSyncExternalStore(subscribe, () => isPrinting)
