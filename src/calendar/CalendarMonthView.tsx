import { ChevronLeft, ChevronRight } from 'lucide-react'
import { counted } from '../core/format/counted.ts'
import { type DateKey, formatMonthYear } from '../core/format/dates.ts'
import { groupBy } from '../data/byId.ts'
import { Button } from '../shell/kit/Button.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { CardHeader } from '../shell/kit/CardHeader.tsx'
import { monthCells } from '../shell/kit/dates/calendarMonth.ts'
import { IconButton } from '../shell/kit/IconButton.tsx'
import { moveByDays } from '../shell/kit/panels/moveFocus.ts'
import { useToday } from '../shell/useClock.ts'
import { type CalendarEntry, entriesOfMonth, isHoliday } from './calendarEntries.ts'
import { HolidayChecklistMenu } from './HolidayChecklistMenu.tsx'
import { addMonths } from './shownDate.ts'

const WEEKDAYS = ['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun']
/** How many titles fit into a day's cell. */
const SHOWN_TITLES = 2

interface CalendarMonthViewProps {
  /** "2026-06" */
  month: string
  entries: readonly CalendarEntry[]
  selected: DateKey | null
  canWrite: boolean
  onMonth: (month: string) => void
  onDay: (day: DateKey, isFree: boolean) => void
}

export function CalendarMonthView({ month, entries, selected, canWrite, onMonth, onDay }: CalendarMonthViewProps) {
  const today = useToday()
  const ofMonth = entriesOfMonth(entries, month)
  const byDay = groupBy(ofMonth, ({ date }) => date)
  return (
    <Card>
      <CardHeader
        title={formatMonthYear(`${month}-01`)}
        hint={`${counted(ofMonth.length, 'entry', 'entries')} · tap a day to add`}
        action={
          <div className="tv-row tv-row--nowrap">
            <HolidayChecklistMenu canWrite={canWrite} />
            <IconButton label="Previous month" size="sm" onClick={() => onMonth(addMonths(month, -1))}>
              <ChevronLeft />
            </IconButton>
            <Button type="button" size="sm" onClick={() => onMonth(today.slice(0, 7))}>
              Today
            </Button>
            <IconButton label="Next month" size="sm" onClick={() => onMonth(addMonths(month, 1))}>
              <ChevronRight />
            </IconButton>
          </div>
        }
      />
      <div>
        <div aria-hidden="true" className="tv-month__weekdays">
          {WEEKDAYS.map((weekday) => (
            <span key={weekday}>{weekday}</span>
          ))}
        </div>
        <div role="group" aria-label={formatMonthYear(`${month}-01`)} className="tv-month__days">
          {monthCells(new Date(`${month}-01T12:00`)).map((day, cell) => {
            // Blank cells have no date, so use the index as the key.
            if (!day) return <span key={cell} className="tv-month__blank" />
            const ofDay = byDay.get(day) ?? []
            return (
              <button
                key={day}
                type="button"
                aria-pressed={day === selected}
                aria-current={day === today ? 'date' : undefined}
                className="tv-month-day"
                onKeyDown={moveByDays}
                onClick={() => onDay(day, ofDay.length === 0)}
              >
                <DayContent day={day} entries={ofDay} />
              </button>
            )
          })}
        </div>
      </div>
    </Card>
  )
}

function DayContent({ day, entries }: { day: DateKey; entries: readonly CalendarEntry[] }) {
  const more = entries.length - SHOWN_TITLES
  return (
    <>
      <span className="tv-month-day__head">
        <span className="tv-month-day__number">{Number(day.slice(8))}</span>
        <span className="tv-visually-hidden"> {formatMonthYear(day)} </span>
        {entries.length > 0 && (
          <span aria-hidden="true" className="tv-month-day__count">
            {entries.length}
          </span>
        )}
      </span>
      {entries.slice(0, SHOWN_TITLES).map((entry) => (
        <span
          key={entry.id}
          title={entry.title}
          className={isHoliday(entry) ? 'tv-month-entry tv-month-entry--holiday' : 'tv-month-entry'}
        >
          {entry.title}
        </span>
      ))}
      {more > 0 && <span className="tv-month-day__more">+{more}</span>}
    </>
  )
}
