import { parseDateToIso } from '../../core/format/dates.ts'
import { currentDate } from '../../core/timing/clock.ts'

interface MonthDay {
  month: number
  day: number
}

function toMonthDay(month: number, day: number): MonthDay | null {
  return month >= 1 && month <= 12 && day >= 1 && day <= 31 ? { month, day } : null
}

const localMonthDay = (date: Date) => toMonthDay(date.getMonth() + 1, date.getDate())
const writtenMonthDay = (day: string) => toMonthDay(Number(day.slice(5, 7)), Number(day.slice(8, 10)))

/** Month and day of a date of birth. The year may be missing, wrong or shortened. */
export function parseBirthdayMonthDay(value: Date | number | string | null | undefined): MonthDay | null {
  if (value instanceof Date) return localMonthDay(value)
  const text = String(value ?? '').trim()

  if (/^\d{4}-\d\d-\d\d$/.test(text)) return writtenMonthDay(text)
  if (/^\d{4}-\d\d-\d\d[T\s]/.test(text)) return localMonthDay(new Date(text)) ?? writtenMonthDay(text)

  const [, first, second] = /^(\d{1,2})[-/.](\d{1,2})[-/.]\d{2,4}$/.exec(text) ?? []
  if (first && second) {
    const [low, high] = [Number(first), Number(second)]
    // The first number is the day, unless the second one can only be a day.
    return low <= 12 && high > 12 ? toMonthDay(low, high) : toMonthDay(high, low)
  }
  const day = parseDateToIso(text)
  return day ? writtenMonthDay(day) : null
}

/** Somebody born on 29 February has a birthday in leap years only. */
export function isBirthdayOn(dateOfBirth: Date | number | string | null | undefined, date = currentDate()): boolean {
  const birthday = parseBirthdayMonthDay(dateOfBirth)
  return birthday?.month === date.getMonth() + 1 && birthday.day === date.getDate()
}

/** The age that somebody reaches in the year of the date, whether or not the birthday has passed. */
export function turningAgeOn(dateOfBirth: string | null | undefined, date = currentDate()): number | null {
  const text = dateOfBirth?.trim() ?? ''
  const year = Number((/^\d{4}/.test(text) ? text : (parseDateToIso(text) ?? '')).slice(0, 4))
  return year ? date.getFullYear() - year : null
}
