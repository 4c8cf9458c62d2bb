/*
 * Offers the four choices for a pending teacher request. Accepting and cancelling are sent
 * straight from here, while rejecting and ignoring are handed to the parent, which opens a dialog
 * for the note. Two separate writes track which button is at work, and each blocks the buttons
 * that do not belong to it.
 */
import { Ban, Check, X } from 'lucide-react'
import type { LeaveRequestItem } from '../data/leave.ts'
import { Button } from '../shell/kit/Button.tsx'
import { IconButton } from '../shell/kit/IconButton.tsx'
import { Spinner } from '../shell/kit/Spinner.tsx'
import { useWrite } from '../shell/writes/useWrite.ts'
import type { NotedOutcome } from './LeaveDecisionDialog.tsx'
import { useLeaveDecisions } from './useLeaveDecisions.ts'

interface LeaveActionsProps {
  request: LeaveRequestItem
  /** Called for decisions that need a note. */
  onAsk: (outcome: NotedOutcome) => void
}

/** Each row has its own busy state, so the next request can be decided while this one is being sent. */
export function LeaveActions({ request, onAsk }: LeaveActionsProps) {
  // Two write states instead of one, so that the spinner appears on the button that was pressed.
  // With a single state, Accept and Cancel would both look busy.
  const accepting = useWrite('leave')
  const withdrawing = useWrite('leave')
  // Blocks Reject and Ignore during either write. Accept and Cancel are each disabled by the
  // other's write and show their own as progress.
  const busy = accepting.busy || withdrawing.busy
  const { decide, cancel } = useLeaveDecisions()

  // The fixed text takes the place of the note typed in the decision dialog, so accepting needs no
  // question.
  const accept = () =>
    void accepting.write(() => decide(request.id, 'approved', 'Accepted.'), {
      done: 'Leave accepted',
      failed: 'Failed to decide leave',
    })
  const withdraw = () =>
    void withdrawing.write(() => cancel(request.id), {
      done: 'Leave request cancelled',
      failed: 'Failed to cancel leave',
    })

  return (
    <div className="tv-leave-actions">
      <IconButton
        label="Accept"
        size="sm"
        aria-busy={accepting.busy}
        disabled={withdrawing.busy}
        className="tv-leave-actions__accept"
        onClick={accept}
      >
        {accepting.busy ? <Spinner /> : <Check />}
      </IconButton>
      <IconButton label="Reject" size="sm" disabled={busy} onClick={() => onAsk('rejected')}>
        <X />
      </IconButton>
      <IconButton label="Ignore" size="sm" disabled={busy} onClick={() => onAsk('ignored')}>
        <Ban />
      </IconButton>
      <Button
        type="button"
        size="sm"
        variant="ghost"
        title="Cancel request"
        loading={withdrawing.busy}
        disabled={accepting.busy}
        onClick={withdraw}
      >
        Cancel
      </Button>
    </div>
  )
}
