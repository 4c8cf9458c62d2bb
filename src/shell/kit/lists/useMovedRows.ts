import { useLayoutEffect, useRef } from 'react'

/** Longer than a hand needs to hold back a press that it has begun. */
export const STILL_MS = 700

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
    // Unlike an inert list, this one keeps its focus and can be scrolled.
    if (hasMoved) around.current?.animate({ pointerEvents: ['none', 'none'] }, STILL_MS)
  })

  return around
}
