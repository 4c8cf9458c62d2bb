const LEAVING_MS = 10_000

/** By the running time of the page: after a change of the clock, a request would wait for hours. */
let leftAt = Number.NEGATIVE_INFINITY
globalThis.window?.addEventListener('beforeunload', () => {
  leftAt = performance.now()
})

/**
 * Resolves only if the page stays open. Browsers abort the requests of a page that is being left, some of them long
 * before it is gone. An aborted request may have reached the service, so it must not be queued as a failed one:
 * reloading the page during a payment would make the payment twice.
 */
export function waitWhileLeaving(): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, leftAt + LEAVING_MS - performance.now()))
}
