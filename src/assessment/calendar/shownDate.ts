import { type DateKey, ymdFromParts } from '../../core/format/dates.ts'

/** What the calendar shows: "2026" a year, "2026-06" a month, "2026-06-15" a day of it. */
export interface ShownDate {
  year: string
  /** Null in the year view. */
  month: string | null
  day: DateKey | null
}

/** Of the page's address. Without one, and with a wrong one, it is this year. */
export function shownDate(text: string, today: DateKey): ShownDate {
  const [, year = today.slice(0, 4), month, day] = /^([12]\d{3})(?:-(0[1-9]|1[0-2])(?:-(\d\d))?)?$/.exec(text) ?? []
  return {
    year,
    month: month ? `${year}-${month}` : null,
    day: day ? ymdFromParts(Number(year), Number(month), Number(day)) : null,
  }
}

/** "2026-12" and 1 make "2027-01". */
export function addMonths(month: string, count: number): string {
  const date = new Date(`${month}-01`)
  date.setUTCMonth(date.getUTCMonth() + count)
  return date.toISOString().slice(0, 7)
}
