import { startTransition, useEffect, useState } from 'react'

const waiting = new Set<() => void>()

/** Calls all that wait together: they draw in one go. */
function afterPaint(call: () => void) {
  if (waiting.size === 0) requestAnimationFrame(() => setTimeout(callAll))
  waiting.add(call)
  return () => void waiting.delete(call)
}

function callAll() {
  const calls = [...waiting]
  waiting.clear()
  // One transition each, which React draws together all the same: it warns of many updates in a single one.
  for (const call of calls) startTransition(call)
}

/**
 * True once the browser has painted the component: for what it shows outside the window, so that the page itself comes
 * first. A deferred value does not wait for the paint. `isNear` parts are true at once.
 */
export function usePainted(isNear = false) {
  const [isPainted, setIsPainted] = useState(isNear)
  useEffect(() => (isPainted ? undefined : afterPaint(() => setIsPainted(true))), [isPainted])
  return isPainted
}
