import type { ComplaintListItem } from '../data/complaints.ts'
import { Button } from '../shell/kit/Button.tsx'
import type { ComplaintActions } from './useComplaintActions.ts'

interface ComplaintStepsProps {
  complaint: ComplaintListItem
  actions: ComplaintActions
}

const isAnswered = ({ status }: ComplaintListItem) => status === 'resolved' || status === 'rejected'

/** Buttons for the steps that need no note. The status stored by the service decides which ones are offered. */
export function ComplaintSteps({ complaint, actions: { busy, moveTo } }: ComplaintStepsProps) {
  const { backendStatus } = complaint
  return (
    <div role="group" aria-label="Next steps" className="tv-row">
      {(backendStatus === 'pending' || backendStatus === 'forwarded') && (
        <Button type="button" disabled={busy} onClick={() => moveTo('review')}>
          Move to Review
        </Button>
      )}
      {(backendStatus === 'pending' || backendStatus === 'review') && (
        <Button type="button" disabled={busy} onClick={() => moveTo('forwarded')}>
          Forward to Admin
        </Button>
      )}
      {isAnswered(complaint) && (
        <Button type="button" disabled={busy} onClick={() => moveTo('archived')}>
          Archive
        </Button>
      )}
      {backendStatus !== 'closed' && (
        <Button type="button" title="Set status to closed" disabled={busy} onClick={() => moveTo('closed')}>
          Close complaint
        </Button>
      )}
    </div>
  )
}

/** Buttons that reject or resolve the complaint, with a note to the person who complained. */
export function ComplaintAnswers({ complaint, actions: { busy, moveWithNote } }: ComplaintStepsProps) {
  const disabled = busy || isAnswered(complaint)
  return (
    <>
      <Button
        type="button"
        variant="danger"
        disabled={disabled}
        onClick={() => moveWithNote('rejected', 'Rejection reason (shown to requester):')}
      >
        Reject
      </Button>
      <Button
        type="button"
        variant="primary"
        disabled={disabled}
        onClick={() => moveWithNote('resolved', 'Resolution note (optional):')}
      >
        Mark Resolved
      </Button>
    </>
  )
}
