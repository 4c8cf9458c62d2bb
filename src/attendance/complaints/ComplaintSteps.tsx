import type { ComplaintListItem } from '../../data/complaints.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { type UnsentNotes, useComplaintActions } from './useComplaintActions.ts'

export interface ComplaintStepsProps {
  complaint: ComplaintListItem
  unsentNotes: UnsentNotes
  onClose: () => void
}

/** The buttons for what can come next: the service's own status decides. */
export function ComplaintSteps({ complaint, unsentNotes, onClose }: ComplaintStepsProps) {
  const { status, backendStatus } = complaint
  const { busy, moveTo, moveWithNote, remove } = useComplaintActions(complaint, unsentNotes, onClose)
  const isAnswered = status === 'resolved' || status === 'rejected'

  return (
    <>
      <Button type="button" loading={busy} onClick={remove}>
        Delete
      </Button>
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
      <Button
        type="button"
        variant="danger"
        className="tv-complaint-reject"
        disabled={busy || isAnswered}
        onClick={() => moveWithNote('rejected', 'Rejection reason (shown to requester):')}
      >
        Reject
      </Button>
      <Button
        type="button"
        variant="primary"
        disabled={busy || isAnswered}
        onClick={() => moveWithNote('resolved', 'Resolution note (optional):')}
      >
        Mark Resolved
      </Button>
      {backendStatus !== 'closed' && (
        <Button type="button" title="Set status to closed" disabled={busy} onClick={() => moveTo('closed')}>
          Close
        </Button>
      )}
      {isAnswered && (
        <Button type="button" disabled={busy} onClick={() => moveTo('archived')}>
          Archive
        </Button>
      )}
    </>
  )
}
