import type { FeeComponentDto, FeeConcessionDto, FeePaymentDto } from '../../src/data/fees/fees.ts'

export type FeeComponent = FeeComponentDto & { instituteId: string }
export type FeeConcession = FeeConcessionDto & { instituteId: string }

/** Voided payments are kept, but not sent to clients. */
export type FeePayment = FeePaymentDto & {
  instituteId: string
  voidedAt: string | null
  voidReason?: string
  voidedByUserId?: string
}
