import type { ReactNode } from 'react'
import type { DateKey } from '../core/format/dates.ts'
import { Button } from '../shell/kit/Button.tsx'
import { useToday } from '../shell/useClock.ts'
import { WriteButton } from '../shell/writes/WriteButton.tsx'

interface MarksFootProps {
  date: DateKey
  absent: number
  submitLabel: string
  /** Marks can still be changed. */
  isOpen: boolean
  /** The marks are in the offline queue. */
  isWaiting: boolean
  busy: boolean
  onSave: () => void
  onSubmit: () => void
  /** Further messages about the marks. */
  children?: ReactNode
}

/** Footer of a list to be marked. It is sticky, so its buttons stay within reach in a long list. */
export function MarksFoot(props: MarksFootProps) {
  const { date, absent, submitLabel, isOpen, isWaiting, busy, onSave, onSubmit, children } = props
  // Submitted too early, the day's real attendance could never be taken. The day in India begins before the one in UTC,
  // so the day that the page suggests can always be submitted.
  const isToCome = date > useToday()
  return (
    <div className="tv-card-foot">
      {children}
      {isWaiting && (
        <p role="status" className="tv-status-strip tv-status-strip--warning">
          These marks are saved on this device. They will be sent as a draft when you are back online and must still be
          submitted.
        </p>
      )}
      {isOpen && (
        <div className="tv-card-foot__actions">
          <span className="tv-number tv-strong">{absent} absent</span>
          {isToCome && (
            <span className="tv-text-small tv-muted">This day is still to come. It cannot be submitted yet.</span>
          )}
          <span className="tv-btn-group">
            <Button type="button" variant="outline" disabled={busy} onClick={onSave}>
              Save draft
            </Button>
            <WriteButton variant="primary" disabled={isToCome} loading={busy} onClick={onSubmit}>
              {submitLabel}
            </WriteButton>
          </span>
        </div>
      )}
    </div>
  )
}
