import type { FeePaymentRecord } from '../../data/fees/feeSnapshot.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import { TaskButton } from '../../shell/writes/TaskButton.tsx'
import { downloadFeeReceipt, type FeeReceiptContext, printFeeReceipt } from './receipt.tsx'

interface PaymentActionsProps {
  payment: FeePaymentRecord
  receipt: FeeReceiptContext
  /** Null for users who can't edit. */
  onVoid: (() => void) | null
}

export function PaymentActions({ payment, receipt, onVoid }: PaymentActionsProps) {
  const toast = useToast()

  return (
    <div className="tv-counter-actions">
      <TaskButton size="sm" run={async () => printFeeReceipt(payment, receipt)} failed="Could not open print dialog">
        Print
      </TaskButton>
      <Button
        type="button"
        size="sm"
        variant="ghost"
        onClick={() => toast(`Saved to Downloads · ${downloadFeeReceipt(payment, receipt)}`, 'success')}
      >
        Download
      </Button>
      {onVoid && (
        <Button type="button" size="sm" variant="ghost" onClick={onVoid}>
          Void
        </Button>
      )}
    </div>
  )
}
