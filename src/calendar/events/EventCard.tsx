import { CalendarHeart, Clock, MapPin } from 'lucide-react'
import { formatNumber } from '../../core/format/numbers.ts'
import { sentenceCase } from '../../core/format/words.ts'
import type { EventListItem } from '../../data/events.ts'
import { IconChip } from '../../shell/frame/IconChip.tsx'
import { Badge, type BadgeTone } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { publishEvent } from './eventWrites.ts'

/** A `Map`, because users can enter any type. */
const TYPE_TONES = new Map<string, BadgeTone>([
  ['exam', 'warning'],
  ['holiday', 'info'],
  ['meeting', 'neutral'],
])

interface EventCardProps {
  event: EventListItem
  canWrite: boolean
  onEdit: () => void
  onRemove: () => void
}

export function EventCard({ event, canWrite, onEdit, onRemove }: EventCardProps) {
  const { busy, write } = useWrite('events')
  const publish = () =>
    void write(() => publishEvent(event.id), {
      done: 'Event published to all portals',
      failed: 'Failed to publish event',
    })
  return (
    <Card className="tv-event">
      <IconChip icon={CalendarHeart} size="md" variant="module" />
      <div className="tv-event__text">
        <p className="tv-row">
          <strong className="tv-event__title">{event.title}</strong>
          <Badge tone={TYPE_TONES.get(event.type) ?? 'success'}>{sentenceCase(event.type)}</Badge>
          {!event.published && <Badge tone="warning">Draft</Badge>}
        </p>
        <p className="tv-event__facts">
          <span>
            <Clock aria-hidden="true" /> {event.date}
          </span>
          <span>{event.audience}</span>
          <span>
            <MapPin aria-hidden="true" /> {event.location}
          </span>
        </p>
      </div>
      <div className="tv-event__end">
        {event.rsvp !== undefined && (
          <span className="tv-text-small tv-muted tv-number">{formatNumber(event.rsvp)} RSVPs</span>
        )}
        {canWrite && (
          <div className="tv-btn-group">
            <WriteButton size="sm" disabled={busy} onClick={onEdit}>
              Edit
            </WriteButton>
            <WriteButton size="sm" variant="danger" disabled={busy} onClick={onRemove}>
              Delete
            </WriteButton>
            <Button
              type="button"
              size="sm"
              variant={event.published ? 'default' : 'primary'}
              disabled={event.published}
              loading={busy}
              onClick={publish}
            >
              Publish
            </Button>
          </div>
        )}
      </div>
    </Card>
  )
}
