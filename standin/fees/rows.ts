import type { FeeComponentDto, FeeConcessionDto, FeePaymentDto } from '../../src/data/fees.ts'

export type FeeComponent = FeeComponentDto & { instituteId: string }
export type FeeConcession = FeeConcessionDto & { instituteId: string }

/** A voided payment is kept, and told to nobody. */
export type FeePayment = FeePaymentDto & {
  instituteId: string
  voidedAt: string | null
  voidReason?: string
  voidedByUserId?: string
}
