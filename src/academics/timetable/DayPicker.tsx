interface DayPickerProps<Day extends string> {
  days: readonly Day[]
  selected: Day
  onSelect: (day: Day) => void
  todayName: string
  /** The number of filled periods by day. */
  counts: Record<string, number>
}

export function DayPicker<Day extends string>({ days, selected, onSelect, todayName, counts }: DayPickerProps<Day>) {
  const noteOf = (day: Day) => (day === todayName ? 'Today' : counts[day] ? `${counts[day]}p` : '—')
  return (
    <div className="tv-day-picker" data-swipe-nav-ignore>
      <p className="tv-row tv-row--between tv-text-small">
        <span className="tv-muted">Select day</span>
        <span className="tv-strong">
          {selected}
          {selected === todayName && ' · Today'}
        </span>
      </p>
      <div role="group" aria-label="Week days" className="tv-day-picker__days">
        {days.map((day) => (
          <button
            key={day}
            type="button"
            aria-pressed={day === selected}
            className="tv-day-picker__day"
            onClick={() => onSelect(day)}
          >
            {day.slice(0, 3)}
            <small>{noteOf(day)}</small>
          </button>
        ))}
      </div>
    </div>
  )
}
