import { CloudUpload } from 'lucide-react'
import { counted } from '../core/format/counted.ts'
import { CautionNotice } from '../shell/kit/CautionNotice.tsx'
import { useOfflineSync } from '../shell/offline/OfflineSyncProvider.tsx'
import type { useWaitingFees } from './useWaitingFees.ts'

/** Warns next to the figures until the service has confirmed every payment, so that no money is taken twice. */
export function WaitingFees({ waiting }: { waiting: ReturnType<typeof useWaitingFees> }) {
  const sync = useOfflineSync()
  if (waiting.length === 0) return null
  const standing = waiting.some(({ isOpen }) => isOpen)
    ? 'Not confirmed yet, so possibly missing from'
    : 'Not sent yet, so missing from'
  return (
    <CautionNotice icon={<CloudUpload aria-hidden="true" />} action="Show" onAction={() => sync?.showChanges()}>
      {standing} these figures: {counted(waiting.length, 'change')}.
    </CautionNotice>
  )
}
