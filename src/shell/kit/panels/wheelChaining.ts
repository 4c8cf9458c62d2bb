function isVerticallyScrollable(element: Element) {
  return (
    /auto|scroll|overlay/.test(getComputedStyle(element).overflowY) && element.scrollHeight > element.clientHeight + 1
  )
}

function findScrollableAncestor(target: EventTarget | null, container: Element): Element | null {
  let element = target instanceof Element ? target : null
  while (element && element !== container) {
    if (isVerticallyScrollable(element)) return element
    element = element.parentElement
  }
  return null
}

/** Lets the wheel move `container` once the list under the pointer has reached its end. */
function chainWheelScroll(container: Element, event: WheelEvent) {
  if (event.deltaY === 0) return
  const inner = findScrollableAncestor(event.target, container)
  if (!inner) return

  const atEnd = event.deltaY < 0 ? inner.scrollTop <= 0 : inner.scrollTop >= inner.scrollHeight - inner.clientHeight - 1
  const limit = container.scrollHeight - container.clientHeight
  if (!atEnd || limit <= 0) return

  const offset = Math.min(limit, Math.max(0, container.scrollTop + event.deltaY))
  if (offset === container.scrollTop) return
  container.scrollTop = offset
  event.preventDefault()
}

/** Use it as the `ref` of a scrolling container with lists that scroll too. */
export function attachWheelChaining(element: HTMLElement | null) {
  if (!element) return
  const onWheel = (event: WheelEvent) => chainWheelScroll(element, event)
  // React's own wheel listeners are passive and could not cancel the event.
  element.addEventListener('wheel', onWheel, { passive: false })
  return () => element.removeEventListener('wheel', onWheel)
}
