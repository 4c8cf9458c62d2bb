import { ChevronLeft, ChevronRight } from 'lucide-react'
import { type DateKey, MONTH_NAMES, todayInTimeZone } from '../../../core/format/dates.ts'
import { CompactSelect } from '../fields/CompactSelect.tsx'
import { moveByDays } from '../panels/moveFocus.ts'
import { CALENDAR_WEEKDAY_LABELS, calendarYearRange, monthCells } from './calendarMonth.ts'

interface MonthCalendarProps {
  /** Any moment within the month to show. */
  month: Date
  selectedIso?: DateKey
  min?: DateKey
  max?: DateKey
  /** Gets the first day of the month to show next. */
  onMonthChange: (month: Date) => void
  onSelect: (day: DateKey) => void
  className?: string
}

export function MonthCalendar({
  month,
  selectedIso,
  min,
  max,
  onMonthChange,
  onSelect,
  className = '',
}: MonthCalendarProps) {
  const year = month.getFullYear()
  const index = month.getMonth()
  const today = todayInTimeZone()
  const years = calendarYearRange(min, max)
  const yearOptions = Array.from({ length: years.end - years.start + 1 }, (_, back) => {
    const text = String(years.end - back)
    return { value: text, label: text }
  })

  return (
    <div className={`tv-calendar ${className}`}>
      <div className="tv-calendar__head">
        <button
          type="button"
          aria-label="Previous month"
          className="tv-calendar__arrow"
          onClick={() => onMonthChange(new Date(year, index - 1, 1))}
        >
          <ChevronLeft aria-hidden="true" />
        </button>
        <CompactSelect
          aria-label="Month"
          className="tv-calendar__month"
          value={String(index)}
          options={MONTH_NAMES.map((label, month) => ({ value: String(month), label }))}
          onChange={(value) => onMonthChange(new Date(year, Number(value), 1))}
        />
        <CompactSelect
          aria-label="Year"
          className="tv-calendar__year"
          value={String(year)}
          options={yearOptions}
          onChange={(value) => onMonthChange(new Date(Number(value), index, 1))}
        />
        <button
          type="button"
          aria-label="Next month"
          className="tv-calendar__arrow"
          onClick={() => onMonthChange(new Date(year, index + 1, 1))}
        >
          <ChevronRight aria-hidden="true" />
        </button>
      </div>
      <div aria-hidden="true" className="tv-calendar__grid">
        {CALENDAR_WEEKDAY_LABELS.map((label) => (
          <span key={label} className="tv-calendar__weekday">
            {label}
          </span>
        ))}
      </div>
      <div role="group" aria-label={`${MONTH_NAMES[index]} ${year}`} className="tv-calendar__grid">
        {monthCells(month).map((day, cell) =>
          day === null ? (
            // Blank cells have no date, so use the index as the key.
            <span key={cell} />
          ) : (
            <button
              key={day}
              type="button"
              disabled={Boolean((min && day < min) || (max && day > max))}
              aria-pressed={day === selectedIso}
              aria-current={day === today ? 'date' : undefined}
              className="tv-calendar__day"
              onKeyDown={moveByDays}
              onClick={() => onSelect(day)}
            >
              {Number(day.slice(8))}
            </button>
          ),
        )}
      </div>
    </div>
  )
}
