import { formatInr } from '../../core/format/money.ts'
import type { FeePaymentRecord } from '../../data/fees/feeSnapshot.ts'
import { Form } from '../../shell/form/Form.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { voidFeePayment } from '../feeWrites.ts'

interface VoidFormProps {
  payment: FeePaymentRecord
  onClose: () => void
}

/** The form for voiding a payment, shown below that payment. */
export function VoidForm({ payment, onClose }: VoidFormProps) {
  const form = useForm({
    blank: { reason: '' },
    rules: ({ reason }) => ({ reason: !reason.trim() && 'Enter a void reason before reversing the payment' }),
    send: ({ reason }) => voidFeePayment({ paymentId: payment.id, reason }),
    changes: ['fees'],
    done: ({ amount, receiptNo }) => `Voided ${formatInr(amount)} · ${receiptNo}`,
    failed: 'Could not void payment',
    staysUntilRefreshed: true,
    onClose,
  })
  return (
    <Form form={form} aria-label={`Void ${payment.receiptNo}`} className="tv-counter-void">
      <Field label={`Reason for voiding ${payment.receiptNo}`} error={form.errors.reason} className="tv-grow">
        <TextInput
          spellCheck
          ref={takeFocus}
          placeholder="Void reason (required)"
          maxLength={500}
          {...form.field('reason')}
        />
      </Field>
      <Button type="button" size="lg" disabled={form.busy} onClick={() => form.leave()}>
        Cancel
      </Button>
      <Button type="submit" variant="danger" size="lg" loading={form.busy}>
        Confirm void
      </Button>
    </Form>
  )
}
