import type { Uuid } from '../core/api/wireTypes.ts'
import type { FeePaymentRecord } from '../data/fees/feeSnapshot.ts'
import type { FeePaymentDto } from '../data/fees/fees.ts'
import { useWaitingWrites } from '../shell/offline/useWaitingWrites.ts'

type WaitingFee = Pick<FeePaymentDto, 'studentId' | 'amount' | 'method' | 'paidOn' | 'note'>

/** Fee changes of some students that are in the offline queue or unconfirmed. The service's figures may lack them. */
export const useWaitingFees = (students: readonly { id: Uuid }[], payments: FeePaymentRecord[] = []) =>
  useWaitingWrites<WaitingFee>(
    ({ path, record, fields }) =>
      path.startsWith('/api/v1/fees/') &&
      (students.some(({ id }) => fields.studentId === id || record?.includes(id)) ||
        payments.some(({ id }) => path.includes(id))),
  )
