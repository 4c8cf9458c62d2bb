import type { BellItem, BellSchedule, BellScheduleDay } from './bellSchedule.ts'
import { addMinutes } from './clock.ts'

/** A row of the week's grid. */
export interface PeriodRow extends BellItem {
  /** Period number of the day from 1, the same as a slot's `periodIndex`. Null for a break. */
  period: number | null
}

/** A schedule as rows and days of the timetable grid. */
interface ScheduleView {
  days: BellScheduleDay[]
  periodRows: PeriodRow[]
}

/**
 * Converts a schedule to the grid's rows and days. There is a row for every period of the longest day, even if the
 * schedule has fewer items.
 */
export function buildScheduleView(schedule: BellSchedule): ScheduleView {
  const { days, bellItems, periodDurationMins } = schedule
  const periodRows: PeriodRow[] = []
  let period = 0
  for (const item of bellItems) {
    if (item.kind === 'break') {
      periodRows.push({ ...item, label: item.label || 'Break', period: null })
    } else {
      period++
      periodRows.push({ ...item, label: item.label || `P${period}`, period })
    }
  }
  const needed = Math.max(1, schedule.defaultPeriodsPerDay, ...workingDays(days).map(({ periods }) => periods))
  while (period < needed) {
    period++
    const start = periodRows.at(-1)?.end ?? schedule.startTime
    const end = addMinutes(start, periodDurationMins)
    periodRows.push({ id: `P${period}`, kind: 'period', label: `P${period}`, start, end, period })
  }
  return { days, periodRows }
}

const workingDays = (days: readonly BellScheduleDay[]) => days.filter(({ active }) => active)

/** The number of lessons that fit in a week. */
const countTeachingCells = ({ days }: ScheduleView) => workingDays(days).reduce((sum, { periods }) => sum + periods, 0)

/** "6 days · 40 periods/week · from 08:00 · Lunch (Mon, Tue, Wed, Thu, Fri, Sat×5)" */
export function scheduleSummary(view: ScheduleView): string {
  const days = workingDays(view.days)
  const most = Math.max(...days.map(({ periods }) => periods))
  const dayNames = days.map(({ name, periods }) => name.slice(0, 3) + (periods < most ? `×${periods}` : ''))
  const breaks = view.periodRows.filter(({ kind }) => kind === 'break').map(({ label }) => label)
  return [
    `${days.length} days`,
    `${countTeachingCells(view)} periods/week`,
    `from ${view.periodRows[0]?.start}`,
    ...(breaks.length > 0 ? [breaks.join(', ')] : []),
  ]
    .join(' · ')
    .concat(` (${dayNames.join(', ')})`)
}
