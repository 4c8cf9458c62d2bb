import { type DateKey, daysBefore } from '../../core/format/dates.ts'
import { DAY_MS } from '../../core/timing/durations.ts'

/** Papers are numbered from 1. */
interface ScheduledPaper {
  date: DateKey
  subject: string
  paperNumber: number
}

/** Republic Day, Independence Day and Gandhi Jayanti, by month and day. */
const NATIONAL_HOLIDAYS = ['01-26', '08-15', '10-02']
/** How many days are searched, so that a mistyped end date does not block the browser. */
const MOST_DAYS = { papers: 120, workingDays: 365 }

// `Date` parses a date without time as UTC midnight, so the UTC weekday is right in every time zone.
const weekdayOf = (date: DateKey) => new Date(date).getUTCDay()

export const addCalendarDays = (date: DateKey, days: number) => daysBefore(date, -days)

/** All days from the first to the last, both included. */
export function dateKeysBetween(from: DateKey, to: DateKey): DateKey[] {
  if (!from || !to || from > to) return []
  const days = (Date.parse(to) - Date.parse(from)) / DAY_MS + 1
  return Array.from({ length: days }, (_, day) => addCalendarDays(from, day))
}

export const isSunday = (date: DateKey) => weekdayOf(date) === 0

export function isSecondSaturday(date: DateKey) {
  const day = Number(date.slice(8))
  return weekdayOf(date) === 6 && day >= 8 && day <= 14
}

/** Meeus/Jones/Butcher algorithm for the Gregorian calendar, with its usual variable names. */
function easterSunday(year: number): DateKey {
  const whole = Math.floor
  const a = year % 19
  const b = whole(year / 100)
  const c = year % 100
  const g = whole((b - whole((b + 8) / 25) + 1) / 3)
  const h = (19 * a + b - whole(b / 4) - g + 15) % 30
  const l = (32 + 2 * (b % 4) + 2 * whole(c / 4) - h - (c % 4)) % 7
  const m = whole((a + 11 * h + 22 * l) / 451)
  return addCalendarDays(`${year}-03-22`, h + l - 7 * m)
}

export const isGoodFriday = (date: DateKey) => date === addCalendarDays(easterSunday(Number(date.slice(0, 4))), -2)

/** Whether no exam can be held on the date. Festivals and the institute's own holidays are not blocked. */
const isBlockedExamDay = (date: DateKey) =>
  isSunday(date) || isSecondSaturday(date) || NATIONAL_HOLIDAYS.includes(date.slice(5)) || isGoodFriday(date)

function* openExamDays(from: DateKey, mostDays: number, closed: readonly DateKey[] = []) {
  for (let day = 0; day < mostDays; day += 1) {
    const date = addCalendarDays(from, day)
    if (!isBlockedExamDay(date) && !closed.includes(date)) yield date
  }
}

/** Schedules one paper per open day, in the order of the subjects. Subjects left over at the end date get no paper. */
export function autoScheduleExamPapers(
  startDate: DateKey,
  endDate: DateKey,
  subjects: readonly string[],
): ScheduledPaper[] {
  const papers: ScheduledPaper[] = []
  if (!startDate) return papers
  for (const date of openExamDays(startDate, MOST_DAYS.papers)) {
    const subject = subjects[papers.length]
    if (subject === undefined || date > (endDate || startDate)) break
    papers.push({ date, subject, paperNumber: papers.length + 1 })
  }
  return papers
}

/** The last of `count` open days, counted from the start date. */
export function addWorkingDays(startDate: DateKey, count: number, extraClosedDates: readonly DateKey[] = []): DateKey {
  if (!startDate || count <= 0) return startDate
  let latest = startDate
  let open = 0
  for (const date of openExamDays(startDate, MOST_DAYS.workingDays, extraClosedDates)) {
    latest = date
    open += 1
    if (open === count) break
  }
  return latest
}
