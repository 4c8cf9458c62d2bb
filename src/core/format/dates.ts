import { currentDate } from '../timing/clock.ts'
import { DAY_MS, MINUTE_MS } from '../timing/durations.ts'
import { dateFormat, INSTITUTE_TIME_ZONE } from './dateFormat.ts'
import { twoDigits } from './twoDigits.ts'

/** A day as "YYYY-MM-DD". */
export type DateKey = string

const SPREADSHEET_DAY_ZERO = Date.UTC(1899, 11, 30)

const dayLabel = dateFormat({ weekday: 'short', day: 'numeric', month: 'short', year: 'numeric' })
const shortDate = dateFormat({ day: 'numeric', month: 'short', year: 'numeric' })
const weekdayLabel = dateFormat({ weekday: 'long' })
const monthLabel = dateFormat({ month: 'long', year: 'numeric' })

/**
 * Which function gives "today"?
 *
 * - `todayInTimeZone`, the day at the institute: whatever people see or choose as today or yesterday, and buses.
 * - `toUtcDateKey`, the day in UTC: records that the service dates in UTC, which are attendance, payments, enrollments,
 *   exams and reports. In India, it changes at 5:30 in the morning.
 *
 * Components use `useToday` and `useUtcToday` of `shell/useClock.ts` instead, because pages stay open overnight. In a
 * form's initial values, such a date follows the day until the user chooses another.
 */

const INDIA_AHEAD_OF_UTC_MINUTES = 330

/** "2026-06-15T09:30", the time on the clocks of the institute. India has no summer time. */
export const instituteMinute = (time: Date) =>
  new Date(time.getTime() + INDIA_AHEAD_OF_UTC_MINUTES * MINUTE_MS).toISOString().slice(0, 16)

export const timeOfInstituteMinute = (minute: string) => new Date(`${minute}+05:30`)

/** Today in a time zone, by default the institute's. A blank zone means the default, too. */
export function todayInTimeZone(timeZone = INSTITUTE_TIME_ZONE, now = currentDate()): DateKey {
  const zone = timeZone.trim() || INSTITUTE_TIME_ZONE
  // Every start of a page needs this day, and `Intl` takes long to load its time zones.
  if (zone === INSTITUTE_TIME_ZONE) return instituteMinute(now).slice(0, 10)
  const format = new Intl.DateTimeFormat('en', { timeZone: zone, year: 'numeric', month: '2-digit', day: '2-digit' })
  // Joined here, because the order in which a language writes them depends on the browser's release.
  const parts = Object.fromEntries(format.formatToParts(now).map(({ type, value }) => [type, value]))
  return `${parts.year}-${parts.month}-${parts.day}`
}

/** Whether the device shows the same time as the institute's clocks. */
export const isInstituteTimeZone = () => currentDate().getTimezoneOffset() === -INDIA_AHEAD_OF_UTC_MINUTES

/** The day of `date` by the device's time zone. */
export function toLocalDateKey(date: Date): DateKey {
  return `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`
}

export function toUtcDateKey(date = currentDate()): DateKey {
  return date.toISOString().slice(0, 10)
}

/** The date that is `days` days before `key`. */
export const daysBefore = (key: DateKey, days: number): DateKey =>
  toUtcDateKey(new Date(Date.parse(key) - days * DAY_MS))

function formatDay(key: DateKey, format: typeof dayLabel): string {
  // At noon, the day is the same in every time zone.
  const date = new Date(`${key}T12:00:00`)
  return Number.isNaN(date.getTime()) ? key : format.format(date)
}

/** "Fri, 5 Jun 2026", or "TBD" for a date that is not set. */
export function formatDayLabel(key: DateKey): string {
  return key === '' || key === 'TBD' ? 'TBD' : formatDay(key, dayLabel)
}

/** "Friday" */
export const formatWeekday = (key: DateKey) => formatDay(key, weekdayLabel)

/** "June 2026" */
export function formatMonthYear(key: DateKey): string {
  return formatDay(key, monthLabel)
}

/** "5 Jun 2026", for a date or a time; "—" when it is missing. */
export function formatShortDate(value: string | null | undefined): string {
  const text = value?.trim()
  if (!text) return '—'
  const time = new Date(text)
  if (Number.isNaN(time.getTime())) return text.slice(0, 10)
  return formatDay(text.length === 10 ? text : todayInTimeZone(undefined, time), shortDate)
}

/** The date for year, month and day; null when it does not exist or is not between 1900 and 2100. */
export function ymdFromParts(year: number, month: number, day: number): DateKey | null {
  if (!(year >= 1900 && year <= 2100)) return null
  const date = new Date(year, month - 1, day)
  // `Date` turns 30 February into a day in March.
  const exists = date.getFullYear() === year && date.getMonth() === month - 1 && date.getDate() === day
  return exists ? toLocalDateKey(date) : null
}

/** Returns the date for a day number from a spreadsheet, which counts the days since 30 December 1899. */
export function spreadsheetSerialToYmd(serial: number): DateKey | null {
  if (!(serial >= 1 && serial <= 100_000)) return null
  const date = new Date(SPREADSHEET_DAY_ZERO + Math.round(serial) * DAY_MS)
  return ymdFromParts(date.getUTCFullYear(), date.getUTCMonth() + 1, date.getUTCDate())
}

export const MONTH_NAMES =
  'January February March April May June July August September October November December'.split(' ')
const MONTH_FIRST = /^([a-z]{3,})\.? (\d{1,2}),? (\d{4})$/i
const NAMED_MONTH = /^(?:[a-z]{3,}, )?(\d{1,2})(?:st|nd|rd|th)?[ /.-]*([a-z]{3,})[ /.,-]*(\d{4})$/i
const DATE_TIME = /^\d{4}-\d\d-\d\d[T ]\d\d:\d\d/

/** Parses dates with the name of the month: "15 June 2010", "15-Jun-2010", "June 15, 2010". */
function parseNamedMonth(text: string): DateKey | null {
  const [, day, month, year] = NAMED_MONTH.exec(text.replace(MONTH_FIRST, '$2 $1 $3')) ?? []
  const place = MONTH_NAMES.findIndex((name) => month && name.toLowerCase().startsWith(month.toLowerCase()))
  return place < 0 ? null : ymdFromParts(Number(year), place + 1, Number(day))
}

/**
 * Parses a date as users and spreadsheets write it: "15/06/2010", "2010-6-15", "40344", "15 June 2010". Four digits are
 * a year without its day, not a day number.
 */
export function parseDateToIso(value: unknown): DateKey | null {
  const text = typeof value === 'string' || typeof value === 'number' ? String(value).trim() : ''
  if (/^\d{5}(\.\d+)?$/.test(text)) return spreadsheetSerialToYmd(Number(text))

  const [, year, month, day] = /^(\d{4})[-/](\d{1,2})[-/](\d{1,2})$/.exec(text) ?? []
  if (year) return ymdFromParts(Number(year), Number(month), Number(day))

  const [, first, second, shortYear] = /^(\d{1,2})[-/.](\d{1,2})[-/.](\d{4}|\d{2})$/.exec(text) ?? []
  if (shortYear) {
    const [low, high] = [Number(first), Number(second)]
    // The day comes first, unless only the second number can be the day.
    const [dayOfMonth, monthOfYear] = high > 12 && low <= 12 ? [high, low] : [low, high]
    return ymdFromParts(fullYear(shortYear), monthOfYear, dayOfMonth)
  }

  // `Date.parse` would also find a date in "Class 5".
  if (!DATE_TIME.test(text)) return parseNamedMonth(text)
  const time = new Date(text)
  return ymdFromParts(time.getFullYear(), time.getMonth() + 1, time.getDate())
}

const fullYear = (digits: string) => Number(digits) + (digits.length === 4 ? 0 : Number(digits) < 70 ? 2000 : 1900)
