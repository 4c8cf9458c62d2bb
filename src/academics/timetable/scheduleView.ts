import type { BellItem, BellSchedule, BellScheduleDay } from './bellSchedule.ts'
import { addMinutes } from './clock.ts'

/** A row of the week's grid. */
export interface PeriodRow extends BellItem {
  /** Which period of the day it is, from 1: slots name it as their `periodIndex`. None for a break. */
  period: number | null
}

/** A schedule as the timetables draw it. */
interface ScheduleView {
  days: BellScheduleDay[]
  periodRows: PeriodRow[]
}

/** Has a row for each period of its fullest day, also where the items end before. */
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

/** How many lessons a week has room for. */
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
