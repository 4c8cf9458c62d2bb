import { type DateKey, ymdFromParts } from '../core/format/dates.ts'

/** The period shown: "2026" for a year, "2026-06" for a month, "2026-06-15" for a day in its month. */
export interface ShownDate {
  year: string
  /** Null in the year view. */
  month: string | null
  day: DateKey | null
}

/** Parses the date in the page's URL. If it is missing or invalid, the current year is shown. */
export function shownDate(text: string, today: DateKey): ShownDate {
  const [, year = today.slice(0, 4), month, day] = /^([12]\d{3})(?:-(0[1-9]|1[0-2])(?:-(\d\d))?)?$/.exec(text) ?? []
  return {
    year,
    month: month ? `${year}-${month}` : null,
    day: day ? ymdFromParts(Number(year), Number(month), Number(day)) : null,
  }
}

/** "2026-12" plus 1 is "2027-01". */
export function addMonths(month: string, count: number): string {
  const date = new Date(`${month}-01`)
  date.setUTCMonth(date.getUTCMonth() + count)
  return date.toISOString().slice(0, 7)
}
