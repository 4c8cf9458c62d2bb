import { useState } from 'react'
import { flushSync } from 'react-dom'
import { formatInr } from '../../core/format/money.ts'
import type { FeePaymentRecord } from '../../data/fees/feeSnapshot.ts'
import type { StudentFeeAccountDto } from '../../data/fees/fees.ts'
import { Form } from '../../shell/form/Form.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { DateField } from '../../shell/kit/dates/DateField.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { NumberField } from '../../shell/kit/fields/NumberField.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { ConfirmDialog } from '../../shell/kit/panels/ConfirmDialog.tsx'
import { useUtcToday } from '../../shell/useClock.ts'
import type { useWaitingFees } from '../useWaitingFees.ts'
import {
  amountToPay,
  blankPayment,
  duplicatePaymentWarning,
  feeToPay,
  overpaymentWarning,
  PaidMeanwhileError,
  type Payer,
  paymentErrors,
  takePayment,
} from './payment.ts'
import { needsReference, PAYMENT_METHOD_LABELS } from './paymentMethods.ts'

interface PaymentCardProps {
  account: StudentFeeAccountDto
  payer: Payer
  /** The payments in the visible history. */
  payments: FeePaymentRecord[]
  /** Changes to this student's fees that wait in the offline queue. */
  waiting: ReturnType<typeof useWaitingFees>
}

export function PaymentCard({ account, payer, payments, waiting }: PaymentCardProps) {
  const [isTaken, setIsTaken] = useState(false)
  const [firstFeeId, setFirstFeeId] = useState(() => feeToPay(account))
  const today = useUtcToday()
  const form = useForm({
    // Leave the amount empty after a payment, because a second click would record the rest of the balance too. Also
    // leave it empty while payments are waiting to be sent, because they may cover the balance.
    blank: blankPayment(account, {
      feeComponentId: firstFeeId,
      paidOn: today,
      offersDue: !isTaken && waiting.length === 0,
    }),
    rules: paymentErrors,
    send: async (payment) => {
      try {
        return await takePayment(payer, payment, payments)
      } catch (error) {
        if (error instanceof PaidMeanwhileError) {
          // Clear the amount, so that a second click does not take the same money again.
          setIsTaken(true)
          form.startAgain()
          if (!error.isRecorded) form.change({ ...payment, amount: null })
        }
        throw error
      }
    },
    changes: ['fees'],
    done: ({ amount }) => `Payment recorded · ${formatInr(amount)} · parents & student updated`,
    failed: 'Could not record payment',
    // If saving failed because another payment was recorded meanwhile, the payment history has to show that payment.
    refreshAfterFailure: true,
    // Render synchronously, so that the amount is cleared before the next click.
    onSaved: () => flushSync(() => setIsTaken(true)),
  })
  const { values, errors, field, change } = form
  // Select the next unpaid fee once a fee is paid, but not while the form is in use: a typed amount must stay with its
  // fee.
  const nextFeeId = feeToPay(account)
  if (nextFeeId !== firstFeeId && !form.isChanged && !form.busy) setFirstFeeId(nextFeeId)
  const isReferenced = needsReference(values.method)
  const [doubts, setDoubts] = useState<{ known?: string; excess?: string }>()

  function save() {
    // Skip the checks while sending, because the history and the balance may already include this payment.
    if (form.busy) return
    const known = duplicatePaymentWarning(values, payments, waiting)
    const excess = overpaymentWarning(values, account)
    if ((known || excess) && form.check()) setDoubts({ known, excess })
    else form.save()
  }

  function chooseCategory(feeComponentId: string) {
    const line = account.lines.find((each) => each.feeComponentId === feeComponentId)
    change({ feeComponentId, amount: amountToPay(line?.balanceAmount) })
  }

  return (
    <Card>
      <CardHeader
        title="Record offline payment"
        hint="Parent pays at the office · Paid, Due, and Status update automatically · receipt is downloadable"
      />
      <Form form={{ ...form, save }} aria-label="Record offline payment" className="tv-card-body tv-counter-payment">
        <Field label="Select category" required error={errors.feeComponentId} className="tv-counter-payment__wide">
          <Select value={values.feeComponentId} onChange={({ target }) => chooseCategory(target.value)}>
            <option value="">Select category…</option>
            {account.lines.map(({ feeComponentId, name, balanceAmount }) => (
              <option key={feeComponentId} value={feeComponentId}>
                {name} · bal {formatInr(balanceAmount)}
              </option>
            ))}
          </Select>
        </Field>
        <Field label="Amount (₹)" required error={errors.amount}>
          <NumberField placeholder="0" {...field('amount')} />
        </Field>
        <Field label="Mode">
          <Select {...field('method')}>
            {optionsOf(Object.entries(PAYMENT_METHOD_LABELS).map(([value, label]) => ({ value, label })))}
          </Select>
        </Field>
        <Field label="Paid on" error={errors.paidOn}>
          <DateField {...field('paidOn')} />
        </Field>
        <Field label="Txn ID / reference" required={isReferenced} error={errors.note}>
          <TextInput
            placeholder={isReferenced ? 'Transaction ID / reference' : 'Optional for cash'}
            maxLength={500}
            {...field('note')}
          />
        </Field>
        <Button type="submit" variant="primary" size="lg" loading={form.busy} className="tv-counter-payment__wide">
          Record payment
        </Button>
      </Form>
      {doubts && (
        <ConfirmDialog
          danger
          title={`Record ${formatInr(values.amount ?? 0)}${doubts.known ? ' again' : ''}?`}
          confirmLabel={doubts.known ? 'Record another' : 'Record anyway'}
          onConfirm={() => {
            setDoubts(undefined)
            form.save()
          }}
          onClose={() => setDoubts(undefined)}
        >
          {doubts.excess} {doubts.known && `${doubts.known} Record another one only if this is a separate payment.`}
        </ConfirmDialog>
      )}
    </Card>
  )
}
