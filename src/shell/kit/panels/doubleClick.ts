import { useEffect } from 'react'

const ignoreSecond = (event: MouseEvent) => {
  // In a text field that has the focus, a double-click selects a word.
  const isTyping = event.target instanceof HTMLInputElement && event.target === document.activeElement
  if (event.detail < 2 || isTyping) return
  event.preventDefault()
  event.stopPropagation()
}

/**
 * Ignores the second click of a double-click. Call it when the first click has put something else under the pointer:
 * many people double-click everything, and must not press or focus what they have not seen yet.
 */
export function endDoubleClick() {
  const next = { capture: true, once: true }
  document.addEventListener('mousedown', ignoreSecond, next)
  document.addEventListener('click', ignoreSecond, next)
}

/** For a layer over the page: the second click neither closes what the first has opened nor reaches the page below. */
export function useEndOfDoubleClick() {
  useEffect(() => {
    endDoubleClick()
    return endDoubleClick
  }, [])
}
