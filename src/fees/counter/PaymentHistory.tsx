import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { formatShortDate } from '../../core/format/dates.ts'
import { formatInr } from '../../core/format/money.ts'
import type { FeePaymentRecord } from '../../data/fees/feeSnapshot.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { type DataColumn, DataTable } from '../../shell/kit/lists/DataTable.tsx'
import { PaymentActions } from './PaymentActions.tsx'
import { repeatedReceipt } from './payment.ts'
import { PAYMENT_METHOD_LABELS } from './paymentMethods.ts'
import type { FeeReceiptContext } from './receipt.tsx'
import { VoidForm } from './VoidForm.tsx'

type Column = DataColumn<FeePaymentRecord>

const receiptColumn = (payments: FeePaymentRecord[]): Column => ({
  head: 'Receipt',
  cell: (payment) => {
    const repeated = repeatedReceipt(payments, payment)
    return (
      <>
        <span className="tv-strong">{payment.receiptNo}</span>
        {payment.note && <p className="tv-muted tv-text-tiny tv-counter-note">{payment.note}</p>}
        {repeated && (
          <p className="tv-warning-text tv-text-tiny tv-counter-note">
            Same payment as {repeated}? If so, void this one.
          </p>
        )}
      </>
    )
  },
})

const FACTS: Column[] = [
  { head: 'Date', cell: ({ paidAt }) => formatShortDate(paidAt), phone: 'plain' },
  { head: 'Mode', cell: ({ method }) => PAYMENT_METHOD_LABELS[method] ?? method, phone: 'plain' },
  { head: 'Amount', cell: ({ amount }) => formatInr(amount), align: 'right', mono: true, phone: 'badge' },
]

const actionsColumn = (receipt: FeeReceiptContext, startVoid: ((id: Uuid) => void) | null): Column => ({
  head: 'Actions',
  buttons: true,
  cell: (payment) => (
    <PaymentActions payment={payment} receipt={receipt} onVoid={startVoid && (() => startVoid(payment.id))} />
  ),
  align: 'right',
  phone: 'plain',
})

interface PaymentHistoryProps {
  payments: FeePaymentRecord[]
  receipt: FeeReceiptContext
  mayVoid: boolean
}

export function PaymentHistory({ payments, receipt, mayVoid }: PaymentHistoryProps) {
  const [voidingId, setVoidingId] = useState<Uuid | null>(null)
  const voidForm = (payment: FeePaymentRecord) =>
    payment.id === voidingId && <VoidForm payment={payment} onClose={() => setVoidingId(null)} />

  return (
    <Card>
      <CardHeader title="Payment history" hint="Office collections · print at counter or download · void to reverse" />
      {payments.length === 0 ? (
        <EmptyState title="No office payments recorded for this student yet." />
      ) : (
        <DataTable
          label="Payment history"
          rows={payments}
          columns={[receiptColumn(payments), ...FACTS, actionsColumn(receipt, mayVoid ? setVoidingId : null)]}
          below={voidForm}
        />
      )}
    </Card>
  )
}
