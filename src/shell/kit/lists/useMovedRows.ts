import { useLayoutEffect, useRef } from 'react'

/** How long clicks are blocked: long enough for an impatient second tap to fall into this time. */
export const STILL_MS = 700

const ends = new WeakMap<HTMLElement, ReturnType<typeof setTimeout>>()

/**
 * Blocks clicks on an element that has just come under the pointer. The element keeps its focus. Can also be used as
 * the `ref` of a button that replaces the one just pressed.
 */
export function blockPressesBriefly(element: HTMLElement | null) {
  if (!element) return
  clearTimeout(ends.get(element))
  // A timer, not an animation: after an animation, Chromium sometimes keeps blocking clicks.
  element.style.pointerEvents = 'none'
  ends.set(
    element,
    setTimeout(() => {
      element.style.pointerEvents = ''
    }, STILL_MS),
  )
}

/**
 * For the element around the rows of a list. When a row leaves the list, the next one moves up under the pointer. Rows
 * that have just moved ignore clicks, so that an impatient second tap does not act on the next row as well.
 */
export function useMovedRows<Around extends HTMLElement>(ids: readonly string[]) {
  const around = useRef<Around>(null)
  const before = useRef(ids)

  useLayoutEffect(() => {
    const hasMoved = before.current.some((id, place) => place < ids.length && id !== ids[place])
    before.current = ids
    if (hasMoved) blockPressesBriefly(around.current)
  }, [ids])

  return around
}
