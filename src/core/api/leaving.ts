const LEAVING_MS = 10_000

let leftAt = Number.NEGATIVE_INFINITY
globalThis.window?.addEventListener('beforeunload', () => {
  leftAt = Date.now()
})

/**
 * Settles if the page stays. Browsers break off the calls of a page that somebody leaves, some long before it is gone.
 * Who reloads in the middle of a payment would pay twice if such a call were sent again: it may well have arrived.
 */
export function pageStays(): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, leftAt + LEAVING_MS - Date.now()))
}
