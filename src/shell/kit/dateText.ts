import { dateFormat } from '../../core/format/dateFormat.ts'
import type { DateKey } from '../../core/format/dates.ts'

const shortDate = dateFormat(undefined, { day: 'numeric', month: 'short', year: 'numeric' })

const twoDigits = (part: number | string) => String(part).padStart(2, '0')

/** Noon of a day on the device's clock, or null when the text is no "YYYY-MM-DD". */
export function parseDateKey(text: string): Date | null {
  if (!/^\d{4}-\d{2}-\d{2}$/.test(text)) return null
  const date = new Date(`${text}T12:00:00`)
  return Number.isNaN(date.getTime()) ? null : date
}

const YEAR_FIRST = /^(\d{4})-(\d{2})-(\d{2})$|^(\d{4})\/(\d{1,2})\/(\d{1,2})$/
const DAY_FIRST = /^(\d{1,2})[/.-](\d{1,2})[/.-](\d{4})$/

/** The day that somebody typed, or null. Day and month come first unless the year does. */
export function parseDateText(text: string): DateKey | null {
  const typed = text.trim()
  const yearFirst = YEAR_FIRST.exec(typed)?.slice(1).filter(Boolean)
  const dayFirst = DAY_FIRST.exec(typed)?.slice(1).reverse()
  const [year, month, day] = (yearFirst ?? dayFirst ?? []).map(Number)
  if (!year || !month || !day || month > 12 || day > 31) return null

  const key = `${year}-${twoDigits(month)}-${twoDigits(day)}`
  const date = parseDateKey(key)
  // 30 February would come back as a day in March.
  return date?.getMonth() === month - 1 && date.getDate() === day ? key : null
}

/** Shapes typed digits as "YYYY-MM-DD", as far as they go. */
export function maskDateDigits(text: string): string {
  const digits = text.replaceAll(/\D/g, '').slice(0, 8)
  return [digits.slice(0, 4), digits.slice(4, 6), digits.slice(6)].filter(Boolean).join('-')
}

/** "5 Mar 2024" in the reader's own language; a text that is no day stays as it is. */
export function formatDateFieldDisplay(value: string): string {
  const date = parseDateKey(value)
  return date ? shortDate.format(date) : value
}

/** The month a calendar opens on: that of its value, else the current one. */
export function initialCalendarMonth(value: string | undefined): Date {
  return (value && parseDateKey(value)) || new Date()
}
