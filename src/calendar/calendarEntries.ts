import type { DateKey } from '../core/format/dates.ts'
import { sentenceCase } from '../core/format/words.ts'
import { dateKeysBetween } from '../data/assessment/examDays.ts'
import type { CalendarListItem } from '../data/calendar.ts'
import { formatClock12h } from '../shell/kit/dates/dateTimeValue.ts'
import { type HolidayRules, ruleHolidayLabel } from './holidayRules.ts'

/** A date entered by the institute, or an automatic holiday selected in the holiday checklist. */
export interface CalendarEntry extends CalendarListItem {
  source?: 'rule'
}

export const isHoliday = ({ kind }: CalendarEntry) => kind === 'holiday'

/**
 * Whether the entry is an automatic Sunday or second Saturday. The year view does not highlight them, because they
 * repeat all year.
 */
export const isWeeklyHoliday = ({ source, title }: CalendarEntry) =>
  source === 'rule' && (title === 'Sunday' || title === 'Second Saturday')

/** The year's holidays by rule, such as all Sundays. Days with a holiday entered by the institute are left out. */
export function buildRuleHolidays(
  year: string,
  rules: HolidayRules,
  loaded: readonly CalendarListItem[],
): CalendarEntry[] {
  const entered = new Set(loaded.filter(isHoliday).map(({ date }) => date))
  return dateKeysBetween(`${year}-01-01`, `${year}-12-31`).flatMap((date) => {
    const title = entered.has(date) ? null : ruleHolidayLabel(date, rules)
    if (!title) return []
    const description = 'Institute holiday from calendar rules'
    return { id: `rule:${date}:${title}`, title, date, kind: 'holiday', description, source: 'rule' as const }
  })
}

const byTime = (one: CalendarEntry, other: CalendarEntry) =>
  one.date.localeCompare(other.date) || (one.time ?? '').localeCompare(other.time ?? '')

/** `month` is "2026-06", or "2026-06-15" for the entries of one day. */
export const entriesOfMonth = (entries: readonly CalendarEntry[], month: string) =>
  entries.filter(({ date }) => date.startsWith(month)).sort(byTime)

/**
 * The entry to show for a month: the next one from today, or the first one if the month is over. Holidays by rule count
 * only if there is nothing else.
 */
export function nextEntryOfMonth(ofMonth: readonly CalendarEntry[], month: string, today: DateKey) {
  const own = ofMonth.filter(({ source }) => source !== 'rule')
  const choice = own.length > 0 ? own : ofMonth
  return month < today.slice(0, 7) ? choice[0] : choice.find(({ date }) => date >= today)
}

/** Counts the year's holidays, events and working days. Two holidays on the same day count as one. */
export function yearFigures(entries: readonly CalendarEntry[], year: string) {
  const ofYear = entries.filter(({ date }) => date.startsWith(year))
  const holidays = new Set(ofYear.filter(isHoliday).map(({ date }) => date)).size
  const days = dateKeysBetween(`${year}-01-01`, `${year}-12-31`).length
  return { holidays, events: ofYear.filter((entry) => !isHoliday(entry)).length, workingDays: days - holidays }
}

/** Label of an entry's kind. The calendar calls a "function" an "Event". */
export const entryKindText = ({ kind }: CalendarEntry) => (kind === 'function' ? 'Event' : sentenceCase(kind))

/** "5:00 PM – 7:30 PM". Empty without a start time. */
export function timeRangeText({ time, endTime }: Pick<CalendarEntry, 'time' | 'endTime'>): string {
  if (!time) return ''
  return [time, endTime]
    .filter((clock) => clock !== undefined)
    .map(formatClock12h)
    .join(' – ')
}
