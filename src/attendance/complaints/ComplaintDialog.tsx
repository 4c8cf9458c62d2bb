import { wordLabel } from '../../core/format/words.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Modal } from '../../shell/kit/panels/Modal.tsx'
import { ComplaintSteps, type ComplaintStepsProps } from './ComplaintSteps.tsx'
import { destinationLabel, priorityBadge, statusBadge } from './complaintWords.tsx'

interface ComplaintDialogProps extends ComplaintStepsProps {
  mayWrite: boolean
}

export function ComplaintDialog({ mayWrite, ...steps }: ComplaintDialogProps) {
  const { complaint, onClose } = steps
  const { id, title, from, role, destination, priority, status, time, body, responseNote } = complaint
  return (
    <Modal
      open
      onClose={onClose}
      title={title || 'Complaint'}
      subtitle={`${id} · ${from}`}
      footer={
        <>
          <Button type="button" onClick={onClose}>
            Close
          </Button>
          {mayWrite ? (
            <ComplaintSteps {...steps} />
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
          <span className="tv-complaint-time">{time}</span>
        </div>
        <p className="tv-complaint-text">{body}</p>
        {responseNote && (
          <section className="tv-complaint-note">
            <h3 className="tv-text-small tv-strong">Response note</h3>
            <p className="tv-complaint-text">{responseNote}</p>
          </section>
        )}
        <p className="tv-text-tiny tv-muted">Detail view</p>
      </div>
    </Modal>
  )
}
