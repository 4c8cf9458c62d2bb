import type { DateKey } from '../../core/format/dates.ts'
import { twoDigits } from '../../core/format/twoDigits.ts'
import { SHORT_MONTH_NAMES } from '../../shell/kit/dates/calendarMonth.ts'

/** "2026-09" */
export type MonthKey = string

/** "Sep" */
export const monthName = (month: MonthKey) => SHORT_MONTH_NAMES[Number(month.slice(5, 7)) - 1] ?? month

/** All months from that of the first day to that of the last. */
export function monthsBetween(from: DateKey, to: DateKey): MonthKey[] {
  const numberOf = (day: DateKey) => Number(day.slice(0, 4)) * 12 + Number(day.slice(5, 7)) - 1
  const first = numberOf(from)
  return Array.from({ length: Math.max(0, numberOf(to) - first + 1) }, (_, index) => {
    const month = first + index
    return `${Math.floor(month / 12)}-${twoDigits((month % 12) + 1)}`
  })
}

/** The days of a month that lie within the range. */
export const rangeOfMonth = (month: MonthKey, { from, to }: { from: DateKey; to: DateKey }) => ({
  from: from > `${month}-01` ? from : `${month}-01`,
  to: to < lastDayOf(month) ? to : lastDayOf(month),
})

function lastDayOf(month: MonthKey): DateKey {
  const [year, number] = month.split('-').map(Number)
  return new Date(Date.UTC(year!, number!, 0)).toISOString().slice(0, 10)
}
