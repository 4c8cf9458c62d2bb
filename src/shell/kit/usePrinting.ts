import { useSyncExternalStore } from 'react'

let isPrinting = false

function subscribe(onChange: () => void) {
  const follow = ({ type }: Event) => {
    isPrinting = type === 'beforeprint'
    onChange()
  }
  window.addEventListener('beforeprint', follow)
  window.addEventListener('afterprint', follow)
  return () => {
    window.removeEventListener('beforeprint', follow)
    window.removeEventListener('afterprint', follow)
  }
}

/** Whether the page is on its way to paper, where nobody can scroll to what is not drawn. */
export const usePrinting = () => useSyncExternalStore(subscribe, () => isPrinting)
