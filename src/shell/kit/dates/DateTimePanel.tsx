import { todayInTimeZone } from '../../../core/format/dates.ts'
import { Button } from '../Button.tsx'
import { type DayPeriod, joinDateTimeValue, splitDateTimeValue, to12HourParts, to24HourTime } from './dateTimeValue.ts'
import { MonthCalendar } from './MonthCalendar.tsx'
import { TimeColumn } from './TimeColumn.tsx'
import { useCalendarMonth } from './useCalendarMonth.ts'

interface DateTimePanelProps {
  value: string
  min?: string
  onChange: (value: string) => void
  onDone: () => void
}

const HOURS = Array.from({ length: 12 }, (_, hour) => hour + 1)
const MINUTES = Array.from({ length: 60 }, (_, minute) => minute)
const PERIODS: DayPeriod[] = ['AM', 'PM']

/** Day and time side by side. Every choice changes the value at once; "Done" only closes the panel. */
export function DateTimePanel({ value, min = '', onChange, onDone }: DateTimePanelProps) {
  const { date, time } = splitDateTimeValue(value)
  const [month, setMonth] = useCalendarMonth(date)
  const { hour12, minute, period } = to12HourParts(time || '09:00')

  const setTime = (next: string) => onChange(joinDateTimeValue(date || todayInTimeZone(), next))

  return (
    <div className="tv-date-time">
      <section className="tv-date-time__date">
        <h3 className="tv-menu-head">Date</h3>
        <MonthCalendar
          month={month}
          selectedIso={date || undefined}
          min={splitDateTimeValue(min).date.slice(0, 10)}
          onMonthChange={setMonth}
          onSelect={(day) => onChange(joinDateTimeValue(day, time))}
        />
      </section>
      <section className="tv-date-time__time">
        <h3 className="tv-menu-head">Time · 12-hour</h3>
        <div className="tv-date-time__columns">
          <TimeColumn
            head="Hours"
            label="Hours"
            options={HOURS}
            selected={hour12}
            onSelect={(hour) => setTime(to24HourTime(hour, minute, period))}
          />
          <TimeColumn
            head="Mins"
            label="Minutes"
            options={MINUTES}
            selected={minute}
            onSelect={(next) => setTime(to24HourTime(hour12, next, period))}
          />
          <div className="tv-date-time__column">
            <span className="tv-date-time__head">AM / PM</span>
            {PERIODS.map((option) => (
              <button
                key={option}
                type="button"
                aria-pressed={option === period}
                className="tv-date-time__option"
                onClick={() => setTime(to24HourTime(hour12, minute, option))}
              >
                {option}
              </button>
            ))}
          </div>
        </div>
        <Button type="button" variant="primary" size="sm" className="tv-date-time__done" onClick={onDone}>
          Done
        </Button>
      </section>
    </div>
  )
}
