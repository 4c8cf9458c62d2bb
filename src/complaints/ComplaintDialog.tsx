import { wordLabel } from '../core/format/words.ts'
import type { ComplaintListItem } from '../data/complaints.ts'
import { Age } from '../shell/kit/Age.tsx'
import { Badge } from '../shell/kit/Badge.tsx'
import { Button } from '../shell/kit/Button.tsx'
import { Modal } from '../shell/kit/panels/Modal.tsx'
import { ComplaintAnswers, ComplaintSteps } from './ComplaintSteps.tsx'
import { destinationLabel, priorityBadge, statusBadge } from './complaintWords.tsx'
import { type UnsentNotes, useComplaintActions } from './useComplaintActions.ts'

interface ComplaintDialogProps {
  complaint: ComplaintListItem
  unsentNotes: UnsentNotes
  mayWrite: boolean
  onClose: () => void
}

export function ComplaintDialog({ complaint, unsentNotes, mayWrite, onClose }: ComplaintDialogProps) {
  const actions = useComplaintActions(complaint, unsentNotes, onClose)
  const { title, from, role, destination, priority, status, time, createdAt, body, responseNote } = complaint
  return (
    <Modal
      open
      onClose={onClose}
      title={title || 'Complaint'}
      subtitle={from}
      footer={
        <>
          {mayWrite && (
            <Button
              type="button"
              variant="danger"
              className="tv-modal-footer__apart"
              loading={actions.busy}
              onClick={actions.remove}
            >
              Delete
            </Button>
          )}
          <Button type="button" onClick={onClose}>
            Close
          </Button>
          {mayWrite ? (
            <ComplaintAnswers complaint={complaint} actions={actions} />
          ) : (
            <span className="tv-text-small tv-muted">Read-only · select an institute to write</span>
          )}
        </>
      }
    >
      <div className="tv-stack">
        <div className="tv-row">
          {priorityBadge(priority)}
          <Badge tone="info">{destinationLabel(destination)}</Badge>
          <Badge>
            <span className="tv-truncate">{wordLabel(role)}</span>
          </Badge>
          {statusBadge(status)}
          <span className="tv-complaint-time">
            <Age time={createdAt} label={time} />
          </span>
        </div>
        <p className="tv-complaint-text">{body}</p>
        {responseNote && (
          <section className="tv-complaint-note">
            <h3 className="tv-text-small tv-strong">Response note</h3>
            <p className="tv-complaint-text">{responseNote}</p>
          </section>
        )}
        {mayWrite && <ComplaintSteps complaint={complaint} actions={actions} />}
      </div>
    </Modal>
  )
}
