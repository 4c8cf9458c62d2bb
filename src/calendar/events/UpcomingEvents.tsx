import { addCalendarDays } from '../../data/assessment/examDays.ts'
import type { EventListItem } from '../../data/events.ts'
import { Badge, type BadgeTone } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { useToday } from '../../shell/useClock.ts'

const LINES: { label: string; tone: BadgeTone; type: string }[] = [
  { label: 'Holidays', tone: 'info', type: 'holiday' },
  { label: 'Meetings', tone: 'neutral', type: 'meeting' },
  { label: 'Exams', tone: 'warning', type: 'exam' },
  { label: 'Functions', tone: 'success', type: 'function' },
]

/** `events` is null until loaded. */
export function UpcomingEvents({ events }: { events: readonly EventListItem[] | null }) {
  const today = useToday()
  const lastDay = addCalendarDays(today, 29)
  const types = events?.filter(({ startsOn }) => startsOn >= today && startsOn <= lastDay).map(({ type }) => type)
  const count = (isCounted: (type: string) => boolean) => types?.filter(isCounted).length ?? '…'
  return (
    <Card>
      <CardHeader title="Upcoming this month" hint="Auto-rolling 30-day window" />
      <dl className="tv-event-counts">
        {LINES.map(({ label, tone, type }) => (
          <div key={label}>
            <dt>
              <Badge tone={tone}>{label}</Badge>
            </dt>
            <dd className="tv-number">{count((other) => other === type)}</dd>
          </div>
        ))}
        <div>
          <dt>
            <Badge>Custom</Badge>
          </dt>
          <dd className="tv-number">{count((other) => LINES.every(({ type }) => type !== other))}</dd>
        </div>
      </dl>
    </Card>
  )
}
