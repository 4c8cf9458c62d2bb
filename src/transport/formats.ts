import type { IsoTime } from '../core/api/wireTypes.ts'
import { dateFormat, INSTITUTE_TIME_ZONE } from '../core/format/dateFormat.ts'

const clock = dateFormat({ timeZone: INSTITUTE_TIME_ZONE, hour: '2-digit', minute: '2-digit', hourCycle: 'h23' })

/** "07:42" */
export function formatClockTime(time: IsoTime | number): string {
  const date = new Date(time)
  return Number.isNaN(date.getTime()) ? '—' : clock.format(date)
}

/** "850 m", "1.2 km" */
export function formatDistance(metres: number | null | undefined): string {
  if (metres == null || !Number.isFinite(metres)) return '—'
  return metres < 1000 ? `${Math.round(metres)} m` : `${(metres / 1000).toFixed(1)} km`
}

export const etaText = (minutes: number | null | undefined) => (minutes == null ? null : `~${minutes} min`)
