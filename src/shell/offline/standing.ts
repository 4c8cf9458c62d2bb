import type { OfflineQueueItem } from '../../core/offline/items.ts'

/**
 * How a change stands with the service: refused by it, "open" while nobody knows whether it has arrived, or just not
 * sent yet. The worst comes first.
 */
export const STANDINGS = ['refused', 'open', 'waiting'] as const
type Standing = (typeof STANDINGS)[number]

export function standingOf({ status, triesAgain, mayHaveArrived, attempt }: OfflineQueueItem): Standing {
  if (mayHaveArrived || attempt) return 'open'
  return status === 'failed' && !triesAgain ? 'refused' : 'waiting'
}
