import { twoDigits } from '../../core/format/twoDigits.ts'

const MINUTES_PER_DAY = 24 * 60

/** "09:30" → 570. An empty time counts as midnight. */
export function clockToMinutes(clock: string): number {
  const [hours, minutes] = clock.split(':')
  return Number(hours || 0) * 60 + Number(minutes || 0)
}

/** 570 → "09:30". Minutes before or after the day wrap around midnight. */
function minutesToClock(minutes: number): string {
  const ofDay = ((minutes % MINUTES_PER_DAY) + MINUTES_PER_DAY) % MINUTES_PER_DAY
  return `${twoDigits(Math.floor(ofDay / 60))}:${twoDigits(ofDay % 60)}`
}

export const addMinutes = (clock: string, minutes: number) => minutesToClock(clockToMinutes(clock) + minutes)

export const minutesBetween = (start: string, end: string) => clockToMinutes(end) - clockToMinutes(start)
