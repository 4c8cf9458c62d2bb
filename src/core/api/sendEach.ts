import { isQueuedOffline } from './error.ts'
import { withRateLimitRetry } from './lists.ts'

/**
 * Number of requests that are sent at the same time. Browsers limit parallel requests: any further ones would time out
 * while they wait, and delay the page's other requests.
 */
const AT_ONCE = 20

/**
 * Sends one request for each record and waits for all answers, so that later reads show the final state. Rejects with
 * the first failure, and says how many records were changed.
 */
export async function sendEach<Item>(things: string, items: readonly Item[], send: (item: Item) => Promise<unknown>) {
  const reasons: unknown[] = []
  const left = items.values()
  async function sendOneByOne() {
    for (const item of left) {
      await withRateLimitRetry(() => send(item)).catch((reason: unknown) => reasons.push(reason))
    }
  }
  await Promise.all(Array.from({ length: AT_ONCE }, sendOneByOne))
  const failure = reasons.find((reason) => !isQueuedOffline(reason))
  if (failure === undefined) {
    // No change has failed, but some were queued offline. Throw the error that tells the user so.
    if (reasons.length > 0) throw reasons[0]
    return
  }
  const made = items.length - reasons.length
  if (made === 0) throw failure
  const why = failure instanceof Error ? `: ${failure.message}` : ''
  throw new Error(`${made} of ${items.length} ${things} done${why}`)
}

/** Waits for a change that must come before the next one. Offline, the queue keeps both and sends them in order. */
export async function sendFirst(change: Promise<unknown>) {
  await change.catch((error: unknown) => {
    if (!isQueuedOffline(error)) throw error
  })
}
