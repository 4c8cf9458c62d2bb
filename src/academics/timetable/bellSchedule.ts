import { addMinutes } from './clock.ts'

export const WEEKDAYS = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'] as const
export type Weekday = (typeof WEEKDAYS)[number]

/** The days that a schedule can include: all but Sunday. */
export const SCHOOL_DAYS = WEEKDAYS.slice(0, 6)

/** Monday is 1 and Sunday 7, as in timetable slots. */
export const weekdayNumber = (day: Weekday) => WEEKDAYS.indexOf(day) + 1

/** A period or a break of the day. */
export interface BellItem {
  id: string
  kind: 'period' | 'break'
  /** "P1", "Lunch" */
  label: string
  /** "08:00" */
  start: string
  end: string
}

export interface BellScheduleDay {
  name: Weekday
  /** Whether it is a working day. */
  active: boolean
  /** Number of periods on this day. */
  periods: number
}

/** The settings from which the items of a day are generated. */
export interface BellTimings {
  startTime: string
  periodDurationMins: number
  defaultPeriodsPerDay: number
  lunchEnabled: boolean
  lunchAfterPeriod: number
  lunchDurationMins: number
}

/** The periods and breaks of a school day, and the weekdays they apply to. */
export interface BellSchedule extends BellTimings {
  days: BellScheduleDay[]
  /** The actual periods and breaks. The timings are only used to regenerate them. */
  bellItems: BellItem[]
}

export const isLunch = ({ kind, label }: BellItem) => kind === 'break' && label.toLowerCase().includes('lunch')

export const countPeriods = (items: readonly BellItem[]) => items.filter(({ kind }) => kind === 'period').length

export function generateBellItems(timings: BellTimings): BellItem[] {
  const items: BellItem[] = []
  let clock = timings.startTime
  const add = (item: Omit<BellItem, 'start' | 'end'>, minutes: number) => {
    const start = clock
    clock = addMinutes(start, minutes)
    items.push({ ...item, start, end: clock })
  }
  for (let period = 1; period <= timings.defaultPeriodsPerDay; period++) {
    add({ id: `P${period}`, kind: 'period', label: `P${period}` }, timings.periodDurationMins)
    if (timings.lunchEnabled && period === timings.lunchAfterPeriod)
      add({ id: 'BRK-LUNCH', kind: 'break', label: 'Lunch' }, timings.lunchDurationMins)
  }
  return items
}

export function defaultBellSchedule(): BellSchedule {
  const timings: BellTimings = {
    startTime: '08:00',
    periodDurationMins: 60,
    defaultPeriodsPerDay: 7,
    lunchEnabled: true,
    lunchAfterPeriod: 4,
    lunchDurationMins: 45,
  }
  const days = SCHOOL_DAYS.map((name) => ({ name, active: true, periods: timings.defaultPeriodsPerDay }))
  return { ...timings, days, bellItems: generateBellItems(timings) }
}

/** Regenerates the items from the timings. Manual edits are lost. */
export const rebuildBellItems = (schedule: BellSchedule): BellSchedule => ({
  ...schedule,
  days: withPeriods(schedule.days, schedule.defaultPeriodsPerDay),
  bellItems: generateBellItems(schedule),
})

export const withPeriods = (days: readonly BellScheduleDay[], periods: number) =>
  days.map((day) => (day.active ? { ...day, periods } : day))
