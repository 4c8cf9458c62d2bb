import type { TimetableSlotDto } from '../../data/academics/timetable.ts'
import { clockLabel } from '../../data/clockLabel.ts'
import { type BellItem, type BellSchedule, countPeriods, isLunch, SCHOOL_DAYS, weekdayNumber } from './bellSchedule.ts'
import { addMinutes, clockToMinutes, minutesBetween } from './clock.ts'

type SlotTimes = Pick<TimetableSlotDto, 'dayOfWeek' | 'periodIndex' | 'startsAt' | 'endsAt'>

/** Derives the school day from a section's slots, for devices without a stored schedule. Null if there are no slots. */
export function scheduleFromSlots(slots: readonly SlotTimes[]): BellSchedule | null {
  const timesOfPeriod = new Map<number, { start: string; end: string }>()
  const periodsOfDay = new Map<number, number>()
  for (const { dayOfWeek, periodIndex, startsAt, endsAt } of slots) {
    const period = Math.max(1, Math.trunc(periodIndex))
    const start = clockLabel(startsAt) || '08:00'
    if (!timesOfPeriod.has(period))
      timesOfPeriod.set(period, { start, end: clockLabel(endsAt) || addMinutes(start, 60) })
    periodsOfDay.set(dayOfWeek, Math.max(period, periodsOfDay.get(dayOfWeek) ?? 0))
  }
  const periods = periodsUpTo(Math.max(0, ...timesOfPeriod.keys()), timesOfPeriod)
  const [first] = periods
  if (!first) return null

  const bellItems = inferBreaks(periods)
  const lunch = bellItems.find(isLunch)
  return {
    startTime: first.start,
    periodDurationMins: Math.max(15, minutesBetween(first.start, first.end)),
    defaultPeriodsPerDay: periods.length,
    lunchEnabled: lunch !== undefined || periods.length >= 4,
    lunchAfterPeriod: lunch
      ? countPeriods(bellItems.slice(0, bellItems.indexOf(lunch)))
      : Math.min(4, Math.max(1, Math.floor(periods.length / 2))),
    lunchDurationMins: lunch ? Math.max(5, minutesBetween(lunch.start, lunch.end)) : 45,
    days: SCHOOL_DAYS.map((name) => {
      const taught = periodsOfDay.get(weekdayNumber(name))
      return { name, active: taught !== undefined, periods: taught ?? periods.length }
    }),
    bellItems,
  }
}

/** The periods from 1 to `count`. A period without known times starts when the previous one ends. */
function periodsUpTo(count: number, times: ReadonlyMap<number, { start: string; end: string }>): BellItem[] {
  const periods: BellItem[] = []
  for (let period = 1; period <= count; period++) {
    const start = periods.at(-1)?.end ?? '08:00'
    const known = times.get(period) ?? { start, end: addMinutes(start, 60) }
    periods.push({ id: `P${period}`, kind: 'period', label: `P${period}`, ...known })
  }
  return periods
}

/**
 * Adds the breaks between periods. If a day of four or more periods has no break that looks like lunch, only its
 * longest break is added, as lunch.
 */
function inferBreaks(items: readonly BellItem[]): BellItem[] {
  const periods = items.filter(({ kind }) => kind === 'period')
  const pauses = periods.slice(1).map((next, index) => {
    const start = periods[index]?.end ?? next.start
    return { afterPeriod: index + 1, start, end: next.start, minutes: minutesBetween(start, next.start) }
  })
  let breaks = pauses
    .filter(({ minutes }) => minutes >= 10)
    .map((pause) => ({ ...pause, id: `BRK-${pause.afterPeriod}`, label: isLunchPause(pause) ? 'Lunch' : 'Break' }))
  if (periods.length >= 4 && !breaks.some(({ label }) => label === 'Lunch')) {
    // Only a real pause becomes lunch. Making room for one would shift the periods and save them with wrong times.
    const longest = pauses.toSorted((a, b) => b.minutes - a.minutes).slice(0, 1)
    breaks = longest.filter(({ minutes }) => minutes >= 5).map((pause) => ({ ...pause, id: 'LUNCH', label: 'Lunch' }))
  }
  return periods.flatMap((period, index) => [
    period,
    ...breaks
      .filter(({ afterPeriod }) => afterPeriod === index + 1)
      .map(({ id, label, start, end }) => ({ id, kind: 'break' as const, label, start, end })),
  ])
}

function isLunchPause({ start, minutes }: { start: string; minutes: number }) {
  const from = clockToMinutes(start)
  return minutes >= 30 || (from >= 11 * 60 && from <= 14 * 60)
}
