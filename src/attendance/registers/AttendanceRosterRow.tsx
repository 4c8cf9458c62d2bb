import { Check, Minus, X } from 'lucide-react'
import { initialsOf } from '../../core/format/names.ts'
import type { RosterItem } from './sheets.ts'

interface AttendanceRosterRowProps {
  item: RosterItem
  disabled: boolean
  onToggle: (item: RosterItem) => void
}

const WORDS = { present: 'present', absent: 'absent', leave: 'on approved leave', unmarked: 'not marked' }
const MARKS = { present: Check, absent: X, leave: Minus, unmarked: null }

/** The whole row is the button, so that it is easy to tap. */
export function AttendanceRosterRow({ item, disabled, onToggle }: AttendanceRosterRowProps) {
  const { name, roll, profile } = item
  const status = item.status ?? 'unmarked'
  const Mark = MARKS[status]
  const label = `${name}, roll ${roll.trim() || '—'}, ${WORDS[status]}${profile && `, ${profile}`}`
  const content = (
    <>
      {/* CSS draws the roll number and initials, so that the button's text starts with the name, like its label. */}
      <span className="tv-register-row__roll tv-number" data-text={roll.trim() || '—'} />
      <span className="tv-register-row__face" data-text={initialsOf(name, 2).toUpperCase()} />
      <span className="tv-register-row__name">
        <span className="tv-truncate">{name}</span>
        {status === 'leave' && <span className="tv-muted tv-text-tiny">Approved leave</span>}
        {profile && <span className="tv-muted tv-text-tiny">{profile}</span>}
      </span>
      <span className="tv-register-row__mark" aria-hidden="true">
        {Mark && <Mark />}
      </span>
    </>
  )
  const look = `tv-register-row tv-register-row--${status}`
  if (status === 'leave') {
    return (
      <div role="img" aria-label={label} className={look}>
        {content}
      </div>
    )
  }
  return (
    <button
      type="button"
      aria-label={label}
      aria-pressed={status === 'absent'}
      disabled={disabled}
      className={look}
      onClick={() => onToggle(item)}
    >
      {content}
    </button>
  )
}
