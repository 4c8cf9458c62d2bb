const LATEST_MS = 2_500

/** Runs the task once, when the page has nothing better to do. The answer takes it back. */
export function scheduleIdleTask(task: () => void): () => void {
  // Missing in some browsers of the phone shell.
  if (typeof requestIdleCallback !== 'function') {
    const timer = setTimeout(task, LATEST_MS)
    return () => clearTimeout(timer)
  }
  const handle = requestIdleCallback(task, { timeout: LATEST_MS })
  return () => cancelIdleCallback(handle)
}
