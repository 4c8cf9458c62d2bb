import { delMany, entries, get, type UseStore, update } from 'idb-keyval'
import { openDatabase } from '../databases.ts'
import { withTimeLimit } from '../timeLimit.ts'
import type { OfflineQueueItem } from './items.ts'

/**
 * What has been sent, so that no write is sent twice. Local storage cannot tell: tabs see each other's changes to it
 * only after a moment. Transactions of the object store hold at once, for all tabs. Where there is no such store, the
 * queue has to do.
 */
interface Delivery {
  attempt: number
  isSent: boolean
  at: number
}

const KEPT_MS = 7 * 24 * 60 * 60 * 1000
const STORE_LIMIT_MS = 2000

async function withStore<Result>(work: (store: UseStore) => Promise<Result>): Promise<Result | undefined> {
  try {
    return await withTimeLimit(work(openDatabase('tavrin-offline-writes')), STORE_LIMIT_MS)
  } catch {
    return undefined
  }
}

/** Asks to send the item. The answer is yes once for each attempt; otherwise it tells what became of that attempt. */
export async function claimDelivery({ id, attempts }: OfflineQueueItem): Promise<'yes' | 'sent' | 'interrupted'> {
  let answer: 'yes' | 'sent' | 'interrupted' = 'yes'
  await withStore((deliveries) =>
    update<Delivery>(
      id,
      (earlier) => {
        if (earlier?.isSent) answer = 'sent'
        else if (earlier && earlier.attempt >= attempts) answer = 'interrupted'
        else return { attempt: attempts, isSent: false, at: Date.now() }
        return earlier
      },
      deliveries,
    ),
  )
  return answer
}

export async function recordSent({ id, attempts }: OfflineQueueItem): Promise<void> {
  const delivery: Delivery = { attempt: attempts, isSent: true, at: Date.now() }
  await withStore((deliveries) => update<Delivery>(id, () => delivery, deliveries))
}

/** Undefined where that cannot be known. */
export function wasSent(id: string): Promise<boolean | undefined> {
  return withStore(async (deliveries) => (await get<Delivery>(id, deliveries))?.isSent ?? false)
}

export async function forgetOldDeliveries(): Promise<void> {
  await withStore(async (deliveries) => {
    const all = await entries<string, Delivery>(deliveries)
    const old = all.filter(([, { at }]) => at < Date.now() - KEPT_MS).map(([id]) => id)
    await delMany(old, deliveries)
  })
}
