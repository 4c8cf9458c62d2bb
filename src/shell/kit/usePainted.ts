import { startTransition, useEffect, useState } from 'react'

const waiting = new Set<() => void>()

/**
 * Calls a function after the next paint, together with all others that are waiting, so that React renders their updates
 * at once. Returns a function that cancels the call.
 */
function afterPaint(call: () => void) {
  if (waiting.size === 0) requestAnimationFrame(() => setTimeout(callAll))
  waiting.add(call)
  return () => void waiting.delete(call)
}

function callAll() {
  const calls = [...waiting]
  waiting.clear()
  // Start a transition for each call. React still renders them together, but would warn of too many updates in a single
  // transition.
  for (const call of calls) startTransition(call)
}

/**
 * True once the browser has painted the component. For content outside the window, so that the visible page is rendered
 * first. `useDeferredValue` does not wait for the paint. With `isNear`, it is true at once.
 */
export function usePainted(isNear = false) {
  const [isPainted, setIsPainted] = useState(isNear)
  useEffect(() => (isPainted ? undefined : afterPaint(() => setIsPainted(true))), [isPainted])
  return isPainted
}
