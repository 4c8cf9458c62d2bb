import { useLayoutEffect } from 'react'

let locks = 0
let before = ''

/**
 * Keeps the page behind a dialog or drawer from scrolling. All of them share one count: the first lock
 * remembers the page's own setting and the last release puts it back, in whatever order they close.
 */
export function lockScroll(): () => void {
  if (locks === 0) {
    before = document.body.style.overflow
    document.body.style.overflow = 'hidden'
  }
  locks += 1
  return () => {
    locks -= 1
    if (locks === 0) document.body.style.overflow = before
  }
}

export function useScrollLock(active = true) {
  useLayoutEffect(() => (active ? lockScroll() : undefined), [active])
}
