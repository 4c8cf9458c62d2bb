import type { Uuid } from '../core/api/wireTypes.ts'
import { isAdminApiPayload, type OfflineQueueItem } from '../core/offline/items.ts'
import type { FeePaymentRecord } from '../data/feeSnapshot.ts'
import { useOfflineSnapshot } from '../shell/offline/OfflineSyncProvider.tsx'

const FEES = '/api/v1/fees/'

/** What this device has not sent yet, or may have sent, of some students' fees. The service's figures lack it. */
export function useWaitingFees(
  students: readonly { id: Uuid }[],
  payments: FeePaymentRecord[] = [],
): OfflineQueueItem[] {
  const items = useOfflineSnapshot('admin').items
  return items.filter(({ payload }) => {
    if (!isAdminApiPayload(payload) || !payload.path.startsWith(FEES)) return false
    const { student_id } = { ...(payload.body as { student_id?: Uuid } | null) }
    return (
      students.some(({ id }) => student_id === id || payload.record?.includes(id)) ||
      payments.some(({ id }) => payload.path.includes(id))
    )
  })
}
