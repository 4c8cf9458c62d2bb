import type { PaymentMethod } from '../../data/fees/fees.ts'

/** In the order of the payment form. */
export const PAYMENT_METHOD_LABELS: Record<PaymentMethod, string> = {
  cash: 'Cash',
  upi_office: 'UPI (office)',
  cheque: 'Cheque',
  bank_transfer: 'Bank transfer',
  other: 'Other',
}

/** Whether a payment needs a reference. Payments other than cash can only be traced by it. */
export const needsReference = (method: PaymentMethod) => method !== 'cash'
