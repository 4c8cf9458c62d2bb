import { validateBellItems } from './bellItems.ts'
import {
  type BellItem,
  type BellSchedule,
  type BellScheduleDay,
  type BellTimings,
  countPeriods,
  isLunch,
  rebuildBellItems,
  withPeriods,
} from './bellSchedule.ts'

export const withTimings = (schedule: BellSchedule, timings: Partial<BellTimings>) =>
  rebuildBellItems({ ...schedule, ...timings })

/** Updates the timings to match manual edits, so that regenerating the items gives a similar day. */
export function withBellItems(schedule: BellSchedule, bellItems: BellItem[]): BellSchedule {
  const defaultPeriodsPerDay = Math.max(1, countPeriods(bellItems))
  return {
    ...schedule,
    bellItems,
    defaultPeriodsPerDay,
    lunchEnabled: bellItems.some(isLunch),
    days: withPeriods(schedule.days, defaultPeriodsPerDay),
  }
}

/**
 * The changes that turn an item into a period or a break. A name that starts with "P", like "P1", becomes "Break" for a
 * break. For a period, any other name becomes "P" and its position.
 */
export function changesToKind({ label }: BellItem, kind: BellItem['kind'], position: number): Partial<BellItem> {
  const isPeriodName = label.startsWith('P')
  if (kind === 'break') return { kind, label: isPeriodName ? 'Break' : label }
  return { kind, label: isPeriodName ? label : `P${position}` }
}

export const withDay = (schedule: BellSchedule, changed: BellScheduleDay): BellSchedule => ({
  ...schedule,
  days: schedule.days.map((day) => (day.name === changed.name ? changed : day)),
})

export function toggledDay({ name, active, periods }: BellScheduleDay, usualPeriods: number): BellScheduleDay {
  return active ? { name, active: false, periods: 0 } : { name, active: true, periods: periods || usualPeriods }
}

export const firstError = (schedule: BellSchedule) =>
  validateBellItems(schedule.bellItems).find(({ severity }) => severity === 'error')?.message
