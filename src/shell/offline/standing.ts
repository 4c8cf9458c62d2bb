import type { OfflineQueueItem } from '../../core/offline/items.ts'

/**
 * The state of a queued change: refused by the service, "open" while it is unknown whether it has arrived, or not sent
 * yet. The worst comes first.
 */
export const STANDINGS = ['refused', 'open', 'waiting'] as const
type Standing = (typeof STANDINGS)[number]

export function standingOf({ status, triesAgain, mayHaveArrived, attempt }: OfflineQueueItem): Standing {
  if (mayHaveArrived || attempt) return 'open'
  return status === 'failed' && !triesAgain ? 'refused' : 'waiting'
}
