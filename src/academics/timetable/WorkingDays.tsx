import { CompactSelect } from '../../shell/kit/fields/CompactSelect.tsx'
import type { ScheduleFieldProps } from './BellScheduleEditor.tsx'
import { numbersUpTo } from './numbersUpTo.ts'
import { toggledDay, withDay } from './scheduleEdits.ts'

export function WorkingDays({ value, onChange }: ScheduleFieldProps) {
  const { days, defaultPeriodsPerDay } = value
  return (
    <ul className="tv-school-days">
      {days.map((day) => (
        <li key={day.name} className={`tv-school-day ${day.active ? 'tv-school-day--on' : ''}`}>
          <button
            type="button"
            aria-label={day.name}
            aria-pressed={day.active}
            className="tv-school-day__name"
            onClick={() => onChange(withDay(value, toggledDay(day, defaultPeriodsPerDay)))}
          >
            {day.name.slice(0, 3)}
          </button>
          {day.active && (
            <CompactSelect
              aria-label={`Periods on ${day.name}`}
              value={String(day.periods)}
              options={numbersUpTo(Math.max(10, day.periods)).map((periods) => ({
                value: String(periods),
                label: `${periods}p`,
              }))}
              onChange={(periods) => onChange(withDay(value, { ...day, periods: Number(periods) }))}
              className="tv-school-day__periods"
            />
          )}
        </li>
      ))}
    </ul>
  )
}
