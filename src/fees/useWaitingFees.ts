import type { Uuid } from '../core/api/wireTypes.ts'
import type { FeePaymentRecord } from '../data/feeSnapshot.ts'
import { useWaitingWrites } from '../shell/offline/useWaitingWrites.ts'

/** What this device has not sent yet, or may have sent, of some students' fees. The service's figures lack it. */
export const useWaitingFees = (students: readonly { id: Uuid }[], payments: FeePaymentRecord[] = []) =>
  useWaitingWrites<{ studentId: Uuid }>(
    ({ path, record, fields }) =>
      path.startsWith('/api/v1/fees/') &&
      (students.some(({ id }) => fields.studentId === id || record?.includes(id)) ||
        payments.some(({ id }) => path.includes(id))),
  )
