import type { IsoTime } from '../core/api/wireTypes.ts'
import { dateFormat, fullMoment, shortMoment } from '../core/format/dateFormat.ts'

const clock = dateFormat({ hour: '2-digit', minute: '2-digit', hourCycle: 'h23' })

const formatted = (format: typeof clock, time: IsoTime | number | null | undefined) => {
  const date = new Date(time ?? '')
  return Number.isNaN(date.getTime()) ? '—' : format.format(date)
}

/** "07:42" */
export const formatClockTime = (time: IsoTime | number) => formatted(clock, time)

/** "5 Jun, 07:42 am" */
export const formatShortDateTime = (time: IsoTime | null | undefined) => formatted(shortMoment, time)

/** "5 Jun 2026, 07:42 am" */
export const formatLocalDateTime = (time: IsoTime | null) => formatted(fullMoment, time)

/** "850 m", "1.2 km" */
export function formatDistance(metres: number | null | undefined): string {
  if (metres == null || !Number.isFinite(metres)) return '—'
  return metres < 1000 ? `${Math.round(metres)} m` : `${(metres / 1000).toFixed(1)} km`
}

export const etaText = (minutes: number | null | undefined) => (minutes == null ? null : `~${minutes} min`)
