import { isAnythingAwaited } from './awaited.ts'

const LATEST_MS = 2_500
/**
 * How often a waiting idle task checks whether requests are still running. The browser counts as idle during a request,
 * but idle tasks must not compete with requests that the user waits for.
 */
const LOOK_AGAIN_MS = 250
const LONGEST_WAIT_MS = 8_000

/** Runs the task once the page is idle. Returns a function that cancels it. */
export function scheduleIdleTask(task: () => void): () => void {
  const latest = Date.now() + LONGEST_WAIT_MS
  let cancel = onceIdle(start)
  function start() {
    if (!isAnythingAwaited() || Date.now() > latest) return task()
    const timer = setTimeout(() => {
      cancel = onceIdle(start)
    }, LOOK_AGAIN_MS)
    cancel = () => clearTimeout(timer)
  }
  return () => cancel()
}

function onceIdle(task: () => void): () => void {
  // Some browsers of the phone shell have no `requestIdleCallback`.
  if (typeof requestIdleCallback !== 'function') {
    const timer = setTimeout(task, LATEST_MS)
    return () => clearTimeout(timer)
  }
  const handle = requestIdleCallback(task, { timeout: LATEST_MS })
  return () => cancelIdleCallback(handle)
}
