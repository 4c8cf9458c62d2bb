import { wordLabel } from '../core/format/words.ts'
import type { ComplaintListItem } from '../data/complaints.ts'
import { Age } from '../shell/kit/Age.tsx'
import { destinationLabel, priorityBadge } from './complaintWords.tsx'

interface ComplaintCardProps {
  complaint: ComplaintListItem
  isOpen: boolean
  onOpen: (complaint: ComplaintListItem) => void
}

export function ComplaintCard({ complaint, isOpen, onOpen }: ComplaintCardProps) {
  const { title, priority, time, createdAt, from, role, destination } = complaint
  return (
    <button
      type="button"
      className={isOpen ? 'tv-complaint-card tv-complaint-card--open' : 'tv-complaint-card'}
      onClick={() => onOpen(complaint)}
    >
      <span className="tv-row tv-row--between">
        {priorityBadge(priority)}
        <span className="tv-text-tiny tv-muted">
          <Age time={createdAt} label={time} />
        </span>
      </span>
      <span className="tv-complaint-card__title">{title}</span>
      <span className="tv-truncate tv-text-small tv-muted">
        {[from, wordLabel(role), destinationLabel(destination)].join(' · ')}
      </span>
    </button>
  )
}
