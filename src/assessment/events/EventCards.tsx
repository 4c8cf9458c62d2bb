import { toLocalDateKey } from '../../core/format/dates.ts'
import type { EventListItem } from '../../data/events.ts'
import { EventCard } from './EventCard.tsx'

interface EventCardsProps {
  events: readonly EventListItem[]
  canWrite: boolean
  onEdit: (event: EventListItem) => void
  onRemove: (event: EventListItem) => void
}

/** What is over makes room for what comes: a school year leaves dozens behind. */
export function EventCards({ events, canWrite, onEdit, onRemove }: EventCardsProps) {
  const today = toLocalDateKey()
  const isOver = ({ lastDay }: EventListItem) => lastDay < today
  const past = events.filter(isOver).reverse()
  const cardOf = (event: EventListItem) => (
    <EventCard
      key={event.id}
      event={event}
      canWrite={canWrite}
      onEdit={() => onEdit(event)}
      onRemove={() => onRemove(event)}
    />
  )
  return (
    <div className="tv-stack tv-stack--tight">
      {events.filter((event) => !isOver(event)).map(cardOf)}
      {past.length > 0 && <h2 className="tv-events-past">Past events</h2>}
      {past.map(cardOf)}
    </div>
  )
}
