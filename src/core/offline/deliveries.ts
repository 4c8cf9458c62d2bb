import { delMany, entries, get, type UseStore, update } from 'idb-keyval'
import { askDatabase } from '../databases.ts'
import { DAY_MS } from '../durations.ts'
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

const KEPT_MS = 7 * DAY_MS

const askDeliveries = <Result>(work: (deliveries: UseStore) => Promise<Result>) =>
  askDatabase('tavrin-offline-writes', work)

/** Asks to send the item. The answer is yes once for each attempt; otherwise it tells what became of that attempt. */
export async function claimDelivery({ id, attempts }: OfflineQueueItem): Promise<'yes' | 'sent' | 'interrupted'> {
  let answer: 'yes' | 'sent' | 'interrupted' = 'yes'
  await askDeliveries((deliveries) =>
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
  await askDeliveries((deliveries) => update<Delivery>(id, () => delivery, deliveries))
}

/** Undefined where that cannot be known. */
export function wasSent(id: string): Promise<boolean | undefined> {
  return askDeliveries(async (deliveries) => (await get<Delivery>(id, deliveries))?.isSent ?? false)
}

export async function forgetOldDeliveries(): Promise<void> {
  await askDeliveries(async (deliveries) => {
    const all = await entries<string, Delivery>(deliveries)
    const old = all.filter(([, { at }]) => at < Date.now() - KEPT_MS).map(([id]) => id)
    await delMany(old, deliveries)
  })
}
