/** Days begin at midnight in Asia/Kolkata, which is UTC+5:30 all year. */
const OFFSET_MS = 5.5 * 3_600_000
export const DAY_MS = 86_400_000

export const dayOf = (time: number | string) =>
  new Date((typeof time === 'number' ? time : Date.parse(time)) + OFFSET_MS).toISOString().slice(0, 10)

export const today = () => dayOf(Date.now())

export const addDays = (day: string, days: number) =>
  new Date(Date.parse(day) + days * DAY_MS).toISOString().slice(0, 10)

/**
 * Adds months to a day. If the new month is too short, the day moves into the next one: 29 February becomes 1 March.
 */
export function addMonths(day: string, months: number) {
  const date = new Date(day)
  date.setUTCMonth(date.getUTCMonth() + months)
  return date.toISOString().slice(0, 10)
}

/** The day of the week, from 1 for Monday to 7 for Sunday. */
export const weekday = (day: string) => new Date(day).getUTCDay() || 7

/** The UTC timestamp of a local time at the school. */
export const timeOn = (day: string, clock = '09:00') => new Date(`${day}T${clock}:00.000+05:30`).toISOString()

export const now = () => new Date().toISOString()

/** The given time, but not later than now: initial data must not lie in the future. */
export const earlier = (time: string) => (time < now() ? time : now())
