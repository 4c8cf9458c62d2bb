import type { PaymentMethod } from '../../data/fees.ts'

/** In the order in which the payment form offers them. */
export const PAYMENT_METHOD_LABELS: Record<PaymentMethod, string> = {
  cash: 'Cash',
  upi_office: 'UPI (office)',
  cheque: 'Cheque',
  bank_transfer: 'Bank transfer',
  other: 'Other',
}

/** Money that did not pass over the counter can only be found again by its reference. */
export const needsReference = (method: PaymentMethod) => method !== 'cash'
