import { delMany, entries, get, type UseStore, update } from 'idb-keyval'
import { askDatabase } from '../storage/databases.ts'
import { DAY_MS } from '../timing/durations.ts'
import type { OfflineQueueItem } from './items.ts'

/**
 * The last attempt to send a queued write, kept in IndexedDB so that two tabs never send the same write. Local storage
 * is not enough, because a tab may see another tab's changes late; IndexedDB transactions apply to all tabs at once.
 * Where IndexedDB is unavailable, only the queue itself prevents a second sending.
 */
interface Delivery {
  attempt: number
  isSent: boolean
  at: number
}

const KEPT_MS = 7 * DAY_MS

const askDeliveries = <Result>(work: (deliveries: UseStore) => Promise<Result>) =>
  askDatabase('tavrin-offline-writes', work)

/**
 * Claims the item's next attempt. "yes": the caller may send it. "sent": it was already sent or discarded.
 * "interrupted": the attempt was begun, but its outcome is unknown.
 */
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

/** Whether the queued write was already sent or discarded. Undefined when IndexedDB does not answer. */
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
