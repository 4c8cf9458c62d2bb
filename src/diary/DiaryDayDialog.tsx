/*
 * Shows one diary day with its status, scope and entries, for reading only. It keeps no open state
 * of its own: the modal is open for as long as this component is rendered, so the parent closes it
 * by no longer rendering it when `onClose` is called.
 */
import { formatShortDate } from '../core/format/dates.ts'
import type { DiaryDayItem } from '../data/diary.ts'
import { Badge } from '../shell/kit/Badge.tsx'
import { Button } from '../shell/kit/Button.tsx'
import { Modal } from '../shell/kit/panels/Modal.tsx'
import { DiaryStatusBadge } from './DiaryStatusBadge.tsx'
import { diaryScopeLabel, formatDiarySubmittedAt } from './diaryWording.ts'
import './diary.css'

interface DiaryDayDialogProps {
  day: DiaryDayItem
  /**
   * Called by the modal as well as by the button in the footer.
   */
  onClose: () => void
}

export function DiaryDayDialog({ day, onClose }: DiaryDayDialogProps) {
  // A day without rows gets a sentence instead of an empty list, and an entry without a
  // description shows a dash.
  return (
    <Modal
      open
      onClose={onClose}
      title={`Diary · ${formatShortDate(day.date)}`}
      subtitle={`${day.teacherName} · ${formatDiarySubmittedAt(day)}`}
      footer={
        <Button type="button" onClick={onClose}>
          Close
        </Button>
      }
    >
      <div className="tv-row">
        <DiaryStatusBadge day={day} />
        <Badge>{diaryScopeLabel(day.scope)}</Badge>
      </div>
      {day.rows.length === 0 ? (
        <p className="tv-muted">Diary day has no entry rows.</p>
      ) : (
        <ul className="tv-stack">
          {day.rows.map(({ className, description }, index) => (
            // Use the index as the key, because a section can have several entries on one day.
            <li key={index} className="tv-diary-entry">
              <strong>{className}</strong>
              <p className="tv-diary-entry__text">{description || '—'}</p>
            </li>
          ))}
        </ul>
      )}
    </Modal>
  )
}
