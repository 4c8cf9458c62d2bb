const ignoreSecond = (event: MouseEvent) => {
  if (event.detail < 2) return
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
