import { isQueuedOffline } from './error.ts'
import { withRateLimitRetry } from './lists.ts'

/**
 * Sends a change of many records, which the service takes one by one, and waits for every answer, so that what is read
 * afterwards is final. Rejects with the first failure, and says for how many it was made all the same.
 */
export async function sendEach<Item>(things: string, items: readonly Item[], send: (item: Item) => Promise<unknown>) {
  const outcomes = await Promise.allSettled(items.map((item) => withRateLimitRetry(() => send(item))))
  const reasons = outcomes.flatMap((outcome) => (outcome.status === 'rejected' ? [outcome.reason as unknown] : []))
  const failure = reasons.find((reason) => !isQueuedOffline(reason))
  if (failure === undefined) {
    // All that is left waits for the network.
    if (reasons.length > 0) throw reasons[0]
    return
  }
  const made = items.length - reasons.length
  if (made === 0) throw failure
  const why = failure instanceof Error ? `: ${failure.message}` : ''
  throw new Error(`Done for ${made} of ${items.length} ${things}${why}`)
}
