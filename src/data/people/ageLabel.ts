import type { IsoTime } from '../../core/api/wireTypes.ts'
import { formatShortDate } from '../../core/format/dates.ts'
import { currentTime } from '../../core/timing/clock.ts'
import { MINUTE_MS } from '../../core/timing/durations.ts'

/** "Just now", "5m ago", "3h ago", "yesterday", "4d ago", and the date after a week. */
export function ageLabel(time: IsoTime | null | undefined, now = currentTime()): string {
  const date = new Date(time ?? '')
  const minutes = Math.floor((now - date.getTime()) / MINUTE_MS)
  if (Number.isNaN(minutes)) return '—'
  // The clock of the device may be a little behind that of the service.
  if (minutes < 1) return 'Just now'
  if (minutes < 60) return `${minutes}m ago`
  const hours = Math.floor(minutes / 60)
  if (hours < 24) return `${hours}h ago`
  const days = Math.floor(hours / 24)
  if (days === 1) return 'yesterday'
  return days < 7 ? `${days}d ago` : formatShortDate(date.toISOString())
}
