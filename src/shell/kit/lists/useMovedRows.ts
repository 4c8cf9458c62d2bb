import { useLayoutEffect, useRef } from 'react'

/** Longer than a hand needs to hold back a press that it has begun. */
export const STILL_MS = 700

const ends = new WeakMap<HTMLElement, ReturnType<typeof setTimeout>>()

/**
 * Lets no press through to what has just come under the pointer. It keeps its focus, and can be scrolled. Also the `ref`
 * of a button that takes the place of another one once that is pressed.
 */
export function standStill(element: HTMLElement | null) {
  if (!element) return
  clearTimeout(ends.get(element))
  // Not an animation: after one, Chromium sometimes goes on letting no press through.
  element.style.pointerEvents = 'none'
  ends.set(
    element,
    setTimeout(() => {
      element.style.pointerEvents = ''
    }, STILL_MS),
  )
}

/**
 * For the element around the rows of a list. A decided row leaves, and the next one moves up under the pointer: rows that
 * have just moved take no press, or the second tap of somebody impatient would decide that one as well.
 */
export function useMovedRows<Around extends HTMLElement>(ids: readonly string[]) {
  const around = useRef<Around>(null)
  const before = useRef(ids)

  useLayoutEffect(() => {
    const hasMoved = before.current.some((id, place) => place < ids.length && id !== ids[place])
    before.current = ids
    if (hasMoved) standStill(around.current)
  }, [ids])

  return around
}
