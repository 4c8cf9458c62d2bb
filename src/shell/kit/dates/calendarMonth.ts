import { type DateKey, MONTH_NAMES, toLocalDateKey } from '../../../core/format/dates.ts'
import { currentDate } from '../../../core/timing/clock.ts'

/** Weeks start on Monday. */
export const CALENDAR_WEEKDAY_LABELS = ['Mo', 'Tu', 'We', 'Th', 'Fr', 'Sa', 'Su']

/** Not from `Intl`, because browsers differ between "Sep" and "Sept". */
export const SHORT_MONTH_NAMES = MONTH_NAMES.map((name) => name.slice(0, 3))

/**
 * Returns the first and last year to choose from: a century back and a decade ahead, or further if `min` or `max` is.
 */
export function calendarYearRange(min?: DateKey, max?: DateKey): { start: number; end: number } {
  const yearOf = (key?: DateKey) => (/^\d{4}/.test(key ?? '') ? Number(key?.slice(0, 4)) : undefined)
  const thisYear = currentDate().getFullYear()
  const start = thisYear - 100
  const end = thisYear + 10
  return { start: Math.min(start, yearOf(min) ?? start), end: Math.max(end, yearOf(max) ?? end) }
}

/** The cells of a month, whole weeks long; null where a day of a neighbouring month would stand. */
export function monthCells(month: Date): (DateKey | null)[] {
  const year = month.getFullYear()
  const index = month.getMonth()
  const blanks = (new Date(year, index, 1).getDay() + 6) % 7
  const days = new Date(year, index + 1, 0).getDate()
  const cells = Math.ceil((blanks + days) / 7) * 7
  return Array.from({ length: cells }, (_, cell) => {
    const day = cell - blanks + 1
    return day >= 1 && day <= days ? toLocalDateKey(new Date(year, index, day)) : null
  })
}
