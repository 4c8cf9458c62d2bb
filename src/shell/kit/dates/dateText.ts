import { type DateKey, formatShortDate, parseDateToIso, ymdFromParts } from '../../../core/format/dates.ts'
import { withUsualDigits } from '../../../core/format/digits.ts'
import { currentDate } from '../../../core/timing/clock.ts'

/** Noon of a day on the device's clock, or null when the text is no "YYYY-MM-DD". */
function parseDateKey(text: string): Date | null {
  if (!/^\d{4}-\d{2}-\d{2}$/.test(text)) return null
  const date = new Date(`${text}T12:00:00`)
  return Number.isNaN(date.getTime()) ? null : date
}

const YEAR_FIRST = /^(\d{4})-(\d{2})-(\d{2})$|^(\d{4})\/(\d{1,2})\/(\d{1,2})$/
const DAY_FIRST = /^(\d{1,2})[/.-](\d{1,2})[/.-](\d{4}|\d{2})$/
/**
 * A day typed in digits alone. On the 19th and 20th, `hyphenateDigits` mistakes day and month for a year: "1910-1990"
 * is 19 October 1990.
 */
const DAY_FIRST_DIGITS = /^(\d{2})(\d{2})-?(\d{4})$/

/**
 * Completes a year of two digits: "10" is 2010. Returns NaN if the year is so far from today that it could be in either
 * century.
 */
function fullYear(year: number): number {
  if (year > 99) return year
  const latest = currentDate().getFullYear() + 10
  const nearest = latest - ((latest - year) % 100)
  return nearest > latest - 90 ? nearest : Number.NaN
}

/**
 * Returns the day that a typed text stands for, or null if it is not a date. The text may begin with the day or with a
 * four-digit year.
 */
export function parseDateText(text: string): DateKey | null {
  const typed = withUsualDigits(text).trim()
  // A date with the name of its month, such as "15 Jun 2010", copied from another field.
  if (/[a-z]/i.test(typed)) return parseDateToIso(typed)

  const yearFirst = YEAR_FIRST.exec(typed)?.slice(1).filter(Boolean)
  const dayFirst = (DAY_FIRST.exec(typed) ?? DAY_FIRST_DIGITS.exec(typed))?.slice(1).reverse()
  const [year = Number.NaN, month = 0, day = 0] = (yearFirst ?? dayFirst ?? []).map(Number)
  return ymdFromParts(fullYear(year), month, day)
}

/** Puts the hyphens into a date that begins with its year and is typed in digits alone. Other texts stay as they are. */
export function hyphenateDigits(text: string): string {
  return text.replace(/^((?:19|20)\d\d)([01])/, '$1-$2').replace(/^(\d{4}-(?:0[1-9]|1[0-2]))(\d)/, '$1-$2')
}

/** Returns why a typed text is not a valid date, or "" if it is valid or empty. */
export function dateProblem(text: string, earliest: DateKey, latest: DateKey): string {
  const day = parseDateText(text)
  if (!day) return text.trim() && 'Enter a date such as 15/01/2010'
  if (earliest && day < earliest) return `Enter ${formatDateFieldDisplay(earliest)} or a later date`
  if (latest && day > latest) return `Enter ${formatDateFieldDisplay(latest)} or an earlier date`
  return ''
}

/** Formats "2024-03-05" as "5 Mar 2024". A text that is not a date is returned as it is. */
export const formatDateFieldDisplay = (value: string) => (parseDateKey(value) ? formatShortDate(value) : value)

/** The month a calendar opens on: that of its value, else the current one. */
export function initialCalendarMonth(value: string | undefined): Date {
  return (value && parseDateKey(value)) || currentDate()
}
