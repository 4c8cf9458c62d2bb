import { isQueuedOffline } from './error.ts'
import { withRateLimitRetry } from './lists.ts'

/** More would wait in the browser until their time is up, and hold back whatever else the page asks for. */
const AT_ONCE = 20

/**
 * Sends a change of many records, which the service takes one by one, and waits for every answer, so that what is read
 * afterwards is final. Rejects with the first failure, and says for how many it was made all the same.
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
    // All that is left waits for the network.
    if (reasons.length > 0) throw reasons[0]
    return
  }
  const made = items.length - reasons.length
  if (made === 0) throw failure
  const why = failure instanceof Error ? `: ${failure.message}` : ''
  throw new Error(`${made} of ${items.length} ${things} done${why}`)
}

/** For a change that another one follows. Without network both wait on the device, and are sent in their order. */
export async function sendFirst(change: Promise<unknown>) {
  await change.catch((error: unknown) => {
    if (!isQueuedOffline(error)) throw error
  })
}
