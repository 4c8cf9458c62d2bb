import type { DateKey } from '../../../core/format/dates.ts'
import { twoDigits } from '../../../core/format/twoDigits.ts'
import { formatDateFieldDisplay } from './dateText.ts'

export type DayPeriod = 'AM' | 'PM'

const DEFAULT_TIME = '09:00'

/** Splits "2025-03-05T14:07" into its day and its time. A missing part is "". */
export function splitDateTimeValue(value: string): { date: DateKey; time: string } {
  const cut = value.indexOf('T')
  return cut < 0 ? { date: value, time: '' } : { date: value.slice(0, cut), time: value.slice(cut + 1, cut + 6) }
}

export function joinDateTimeValue(date: DateKey, time: string): string {
  return date && `${date}T${(time || DEFAULT_TIME).slice(0, 5)}`
}

export function to12HourParts(time: string): { hour12: number; minute: number; period: DayPeriod } {
  const [, hours, minutes] = /^(\d{1,2}):(\d{2})$/.exec(time.trim()) ?? ['', '9', '0']
  const hour = Math.min(Number(hours), 23)
  return { hour12: hour % 12 || 12, minute: Math.min(Number(minutes), 59), period: hour >= 12 ? 'PM' : 'AM' }
}

export function to24HourTime(hour12: number, minute: number, period: DayPeriod): string {
  return `${twoDigits((hour12 % 12) + (period === 'PM' ? 12 : 0))}:${twoDigits(minute)}`
}

/** Formats "14:07" as "2:07 PM". A text that is not a time is returned as it is. */
export function formatClock12h(time: string): string {
  if (!/^\d{1,2}:\d{2}/.test(time)) return time
  const { hour12, minute, period } = to12HourParts(time)
  return `${hour12}:${twoDigits(minute)} ${period}`
}

/** Formats "2025-03-05T14:07" as "5 Mar 2025 · 2:07 PM". */
export function formatDateTimeLabel(value: string): string {
  const { date, time } = splitDateTimeValue(value)
  return date && `${formatDateFieldDisplay(date)} · ${formatClock12h(time || DEFAULT_TIME)}`
}
