import { useMemo } from 'react'
import type { Uuid } from '../core/api/wireTypes.ts'
import { useCalendarListQuery } from '../data/calendar.ts'
import { useListRows } from '../shell/kit/lists/listRows.ts'
import { buildRuleHolidays, type CalendarEntry } from './calendarEntries.ts'
import { useHolidayRules } from './holidayRules.ts'

/**
 * The dates entered by the institute, and the year's automatic holidays from the holiday checklist, such as Sundays.
 */
export function useCalendar(instituteId: Uuid | null, year: string) {
  const list = useListRows(useCalendarListQuery(instituteId))
  const rules = useHolidayRules()
  const loaded = list.items
  const entries = useMemo<CalendarEntry[]>(
    () => [...loaded, ...buildRuleHolidays(year, rules, loaded)],
    [loaded, year, rules],
  )
  return { list, entries }
}
