import { counted } from '../../core/format/counted.ts'
import type { MarksEntryItem } from '../../data/assessment/marks.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { LoadMore } from '../../shell/kit/lists/LoadMore.tsx'
import type { ListRows } from '../../shell/kit/lists/listRows.ts'
import { Modal } from '../../shell/kit/panels/Modal.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import { listPendingMarksTeachers } from './marksFigures.ts'
import { sendPendingMarksAlert } from './reminder.ts'
import { isFullyLoaded } from './useMarksSheets.ts'

interface ReminderDialogProps {
  /** The sheets not submitted yet. */
  waiting: ListRows<MarksEntryItem>
  onClose: () => void
}

export function ReminderDialog({ waiting, onClose }: ReminderDialogProps) {
  const toast = useToast()
  const teachers = listPendingMarksTeachers(waiting.items)

  function send() {
    sendPendingMarksAlert(teachers, waiting.items)
    toast(`Alert sent to ${counted(teachers.length, 'teacher')} with pending mark submissions`, 'success')
    onClose()
  }

  return (
    <Modal
      open
      size="md"
      title="Alert pending teachers"
      subtitle="Send a reminder from the principal to submit marks"
      onClose={onClose}
      footer={
        <>
          <Button type="button" onClick={onClose}>
            Cancel
          </Button>
          <Button
            type="button"
            variant="primary"
            disabled={teachers.length === 0 || !isFullyLoaded(waiting)}
            onClick={send}
          >
            Send alert ({isFullyLoaded(waiting) ? teachers.length : '…'})
          </Button>
        </>
      }
    >
      <p className="tv-marks-notice tv-marks-notice--warning">
        Each teacher below will get an urgent notification to update and submit their pending marks.
      </p>
      {teachers.length === 0 ? (
        <p className="tv-text-small tv-muted">No teachers have pending mark submissions.</p>
      ) : (
        <ul className="tv-marks-teachers">
          {teachers.map(({ teacherId, teacherName, pendingCount }) => (
            <li key={teacherId}>
              <span className="tv-truncate">{teacherName}</span>
              <Badge tone="warning">{pendingCount} pending</Badge>
            </li>
          ))}
        </ul>
      )}
      {waiting.pages && <LoadMore pages={waiting.pages} />}
    </Modal>
  )
}
