import { Link } from '@tanstack/react-router'
import { counted } from '../core/format/counted.ts'
import type { DateKey } from '../core/format/dates.ts'
import { twoDigits } from '../core/format/twoDigits.ts'
import { groupBy } from '../data/byId.ts'
import { Badge } from '../shell/kit/Badge.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { CardHeader } from '../shell/kit/CardHeader.tsx'
import { monthCells, SHORT_MONTH_NAMES } from '../shell/kit/dates/calendarMonth.ts'
import { useToday } from '../shell/useClock.ts'
import {
  type CalendarEntry,
  entriesOfMonth,
  entryKindText,
  isHoliday,
  isWeeklyHoliday,
  nextEntryOfMonth,
  timeRangeText,
} from './calendarEntries.ts'

interface CalendarYearViewProps {
  year: string
  entries: readonly CalendarEntry[]
}

export function CalendarYearView({ year, entries }: CalendarYearViewProps) {
  const today = useToday()
  return (
    <Card>
      <CardHeader title={`${year} · Year view`} hint="Current month highlighted · next event shown on each month" />
      <div className="tv-year">
        {SHORT_MONTH_NAMES.map((name, index) => {
          const month = `${year}-${twoDigits(index + 1)}`
          const ofMonth = entriesOfMonth(entries, month)
          return <MonthTile key={name} name={name} month={month} entries={ofMonth} today={today} />
        })}
      </div>
    </Card>
  )
}

interface MonthTileProps {
  name: string
  /** "2026-06" */
  month: string
  entries: readonly CalendarEntry[]
  today: DateKey
}

function MonthTile({ name, month, entries, today }: MonthTileProps) {
  const isNow = today.startsWith(month)
  const next = nextEntryOfMonth(entries, month, today)
  const time = next && timeRangeText(next)
  return (
    // A link, so that the browser's back button returns to the year.
    <Link
      to="/calendar"
      search={{ date: month }}
      className={isNow ? 'tv-year-month tv-year-month--now' : 'tv-year-month'}
    >
      <span className="tv-year-month__head">
        <strong className="tv-year-month__name">{name}</strong>
        {isNow && <Badge tone="info">Now</Badge>}
        <span className="tv-year-month__count">
          {entries.length === 0 ? 'No dates' : counted(entries.length, 'date')}
        </span>
      </span>
      <MonthAtGlance month={month} entries={entries} today={today} />
      {next ? (
        <span className="tv-year-month__next">
          <span className="tv-muted">
            Next · {Number(next.date.slice(8))}
            {time && ` · ${time}`}
          </span>
          <span className="tv-year-month__title">{next.title}</span>
          <span className="tv-muted">{entryKindText(next)}</span>
        </span>
      ) : (
        <span className="tv-year-month__next tv-muted">No upcoming entry</span>
      )}
    </Link>
  )
}

/** A miniature month, hidden from screen readers because the tile around it describes the entries. */
function MonthAtGlance({ month, entries, today }: Omit<MonthTileProps, 'name'>) {
  const byDay = groupBy(entries, ({ date }) => date)
  return (
    <span aria-hidden="true" className="tv-year-days">
      {monthCells(new Date(`${month}-01T12:00`)).map((day, cell) => (
        // Blank cells have no date, so use the index as the key.
        <span key={day ?? cell} className={day ? dayLook(byDay.get(day) ?? [], day === today) : undefined}>
          {day && Number(day.slice(8))}
        </span>
      ))}
    </span>
  )
}

function dayLook(entries: readonly CalendarEntry[], isToday: boolean) {
  const marked = entries.filter((entry) => !isWeeklyHoliday(entry))
  const kind = marked.some((entry) => !isHoliday(entry)) ? 'event' : marked.length > 0 ? 'holiday' : 'free'
  const look = entries.length > 0 ? `tv-year-day--${kind}` : ''
  return `tv-year-day ${look} ${isToday ? 'tv-year-day--today' : ''}`
}
