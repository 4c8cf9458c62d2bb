import { isAnythingAwaited } from './awaited.ts'

const LATEST_MS = 2_500
/** A browser that waits for the network counts as idle. What somebody waits for must not share the line. */
const LOOK_AGAIN_MS = 250
const LONGEST_WAIT_MS = 8_000

/** Runs the task once, when the page has nothing better to do. The answer takes it back. */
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
  // Missing in some browsers of the phone shell.
  if (typeof requestIdleCallback !== 'function') {
    const timer = setTimeout(task, LATEST_MS)
    return () => clearTimeout(timer)
  }
  const handle = requestIdleCallback(task, { timeout: LATEST_MS })
  return () => cancelIdleCallback(handle)
}
