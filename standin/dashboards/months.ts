import { addDays, addMonths, today } from '../kit/time.ts'

export interface Month {
  /** "2026-06" */
  month: string
  /** "Jun 2026" */
  label: string
  /** The last day of the month, or today in the current month. */
  lastDay: string
}

const label = new Intl.DateTimeFormat('en-US', { month: 'short', year: 'numeric', timeZone: 'UTC' })

/** This month and the ones before it, oldest first. */
export function lastMonths(count: number): Month[] {
  const thisMonth = `${today().slice(0, 7)}-01`
  return Array.from({ length: count }, (_, index) => {
    const firstDay = addMonths(thisMonth, index + 1 - count)
    const end = addDays(addMonths(firstDay, 1), -1)
    return {
      month: firstDay.slice(0, 7),
      label: label.format(new Date(firstDay)),
      lastDay: end < today() ? end : today(),
    }
  })
}
