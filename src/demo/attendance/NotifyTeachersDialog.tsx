/*
 * Asks for confirmation before teachers are reminded, listing each one with the classes still
 * open. It sends nothing itself: both buttons only call back to the parent, which does the work
 * and removes the dialog.
 */
import { counted } from '../../core/format/counted.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Modal } from '../../shell/kit/panels/Modal.tsx'
import type { PendingTeacher } from './pendingClasses.ts'

interface NotifyTeachersDialogProps {
  /**
   * An empty list disables the send button and replaces the rows with a message. The number on the
   * button counts teachers, while each badge counts classes.
   */
  teachers: readonly PendingTeacher[]
  /**
   * The dialog does not close after this call, so the parent must close it.
   */
  onSend: () => void
  onClose: () => void
}

export function NotifyTeachersDialog({ teachers, onSend, onClose }: NotifyTeachersDialogProps) {
  // The modal is permanently open while mounted, so the parent shows and hides it by rendering it
  // or not.
  return (
    <Modal
      open
      size="md"
      title="Attendance Not Submitted"
      subtitle="Notify teachers who have not submitted today’s attendance"
      onClose={onClose}
      footer={
        <>
          <Button type="button" onClick={onClose}>
            Cancel
          </Button>
          <Button type="button" variant="primary" disabled={teachers.length === 0} onClick={onSend}>
            Send notifications ({teachers.length})
          </Button>
        </>
      }
    >
      {teachers.length === 0 ? (
        <p>All classes submitted for today.</p>
      ) : (
        <ul className="tv-demo-rows">
          {teachers.map(({ teacherId, teacherName, classLabels, pendingCount }) => (
            <li key={teacherId}>
              <span className="tv-grow">
                <strong className="tv-strong">{teacherName}</strong>
                <span className="tv-demo-rows__more">{classLabels.join(', ')}</span>
              </span>
              <Badge tone="warning">{counted(pendingCount, 'class', 'classes')}</Badge>
            </li>
          ))}
        </ul>
      )}
    </Modal>
  )
}
