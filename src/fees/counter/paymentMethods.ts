import type { PaymentMethod } from '../../data/fees/fees.ts'

/** In the order of the payment form. */
export const PAYMENT_METHOD_LABELS: Record<PaymentMethod, string> = {
  cash: 'Cash',
  upi_office: 'UPI (office)',
  cheque: 'Cheque',
  bank_transfer: 'Bank transfer',
  other: 'Other',
}

/** Payments other than cash can only be traced by their reference. */
export const needsReference = (method: PaymentMethod) => method !== 'cash'
