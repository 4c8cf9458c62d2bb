const LEAVING_MS = 10_000

let leftAt = Number.NEGATIVE_INFINITY
globalThis.window?.addEventListener('beforeunload', () => {
  leftAt = Date.now()
})

/**
 * Resolves only if the page stays open. Browsers abort the requests of a page that is being left, some of them long
 * before it is gone. Such a request may have arrived: if a reload during a payment queued it, the payment would be made
 * twice.
 */
export function waitWhileLeaving(): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, leftAt + LEAVING_MS - Date.now()))
}
