import { CloudUpload } from 'lucide-react'
import { counted } from '../core/format/counted.ts'
import type { OfflineQueueItem } from '../core/offline/items.ts'
import { CautionNotice } from '../shell/kit/CautionNotice.tsx'
import { useOfflineSync } from '../shell/offline/OfflineSyncProvider.tsx'

/** Stands by the figures until the service has confirmed everything: nobody should take the same money twice. */
export function WaitingFees({ items }: { items: OfflineQueueItem[] }) {
  const sync = useOfflineSync()
  if (items.length === 0) return null
  const isDoubtful = items.some(({ mayHaveArrived }) => mayHaveArrived)
  return (
    <CautionNotice
      icon={<CloudUpload aria-hidden="true" />}
      action={isDoubtful ? 'Decide' : 'Show'}
      onAction={() => sync?.showChanges()}
    >
      {isDoubtful
        ? 'There was no answer, so it is not known whether the payment was recorded. Look for it in the payment history, and send it again only if it is missing.'
        : `Not sent yet, and not in these figures: ${counted(items.length, 'change')}.`}
    </CautionNotice>
  )
}
