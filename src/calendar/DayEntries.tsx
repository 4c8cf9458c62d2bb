import { Plus } from 'lucide-react'
import { dateFormat } from '../core/format/dateFormat.ts'
import type { DateKey } from '../core/format/dates.ts'
import type { CalendarListItem } from '../data/calendar.ts'
import { Badge } from '../shell/kit/Badge.tsx'
import { Button } from '../shell/kit/Button.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { CardBody } from '../shell/kit/CardBody.tsx'
import { CardHeader } from '../shell/kit/CardHeader.tsx'
import { bringIntoView } from '../shell/kit/fields/bringIntoView.ts'
import { type CalendarEntry, entriesOfMonth, entryKindText, isHoliday, timeRangeText } from './calendarEntries.ts'

const longDay = dateFormat({ weekday: 'long', day: 'numeric', month: 'long', year: 'numeric' })

interface DayEntriesProps {
  day: DateKey
  entries: readonly CalendarEntry[]
  canWrite: boolean
  onAdd: () => void
  onEdit: (entry: CalendarListItem) => void
}

export function DayEntries({ day, entries, canWrite, onAdd, onEdit }: DayEntriesProps) {
  const ofDay = entriesOfMonth(entries, day)
  return (
    <Card ref={bringIntoView} className="tv-day">
      <CardHeader
        title={longDay.format(new Date(`${day}T12:00`))}
        hint={canWrite ? 'Select again or use Add on this date to create an entry' : 'Read-only'}
        action={
          canWrite && (
            <Button type="button" size="sm" onClick={onAdd}>
              <Plus aria-hidden="true" /> Add on date
            </Button>
          )
        }
      />
      {ofDay.length === 0 ? (
        <CardBody className="tv-text-small tv-muted">
          No entries on this day.{canWrite && ' Use Add on date to create a holiday or event.'}
        </CardBody>
      ) : (
        <ul>
          {ofDay.map((entry) => (
            <li key={entry.id} className="tv-day-entry">
              <div className="tv-grow">
                <p className="tv-row">
                  <strong className="tv-strong">{entry.title}</strong>
                  <Badge tone={isHoliday(entry) ? 'warning' : 'info'}>{entryKindText(entry)}</Badge>
                  <span className="tv-text-small tv-muted">{timeRangeText(entry)}</span>
                </p>
                {entry.description && <p className="tv-day-entry__description">{entry.description}</p>}
              </div>
              {entry.source === 'rule' ? (
                <span className="tv-text-small tv-muted">From checklist</span>
              ) : (
                canWrite && (
                  <Button type="button" size="sm" onClick={() => onEdit(entry)}>
                    Edit
                  </Button>
                )
              )}
            </li>
          ))}
        </ul>
      )}
    </Card>
  )
}
