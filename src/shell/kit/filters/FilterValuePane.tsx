import { MonthCalendar } from '../dates/MonthCalendar.tsx'
import { useCalendarMonth } from '../dates/useCalendarMonth.ts'
import { FIELD_CONTROL_CLASSES } from '../fields/fieldLook.ts'
import { OptionButton } from '../fields/OptionButton.tsx'
import type { FilterGroup } from './filterGroups.ts'

/** The values of one filter. Choosing keeps the menu open, so that several filters can be set in one go. */
export function FilterValuePane({ group }: { group: FilterGroup }) {
  const { kind = 'list', value, options = [], label, placeholder = 'Enter…', onChange } = group

  if (kind === 'date') return <FilterCalendar group={group} />
  if (kind === 'text') {
    return (
      <div className="tv-filters__text">
        <input
          type="text"
          aria-label={label}
          value={value}
          placeholder={placeholder}
          className={`${FIELD_CONTROL_CLASSES} tv-filters__input`}
          onChange={(event) => onChange(event.target.value)}
        />
      </div>
    )
  }
  if (options.length === 0) return <p className="tv-menu-empty">No options</p>
  return options.map((option) => (
    <OptionButton
      key={option.value}
      inMenu
      selected={option.value === value}
      disabled={option.disabled}
      onClick={() => onChange(option.value)}
    >
      {option.label}
    </OptionButton>
  ))
}

function FilterCalendar({ group }: { group: FilterGroup }) {
  const [month, setMonth] = useCalendarMonth(group.value)
  return (
    <MonthCalendar
      month={month}
      selectedIso={group.value}
      min={group.min}
      max={group.max}
      onMonthChange={setMonth}
      onSelect={group.onChange}
    />
  )
}
