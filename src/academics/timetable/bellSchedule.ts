import { addMinutes } from './clock.ts'

export const WEEKDAYS = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'] as const
export type Weekday = (typeof WEEKDAYS)[number]

/** The days that a schedule can have. */
export const SCHOOL_DAYS = WEEKDAYS.slice(0, 6)

/** 1 Monday to 7 Sunday, as timetable slots count. */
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
  /** Is a working day. */
  active: boolean
  /** How many periods are taught. */
  periods: number
}

/** What the items of a day are made from. */
export interface BellTimings {
  startTime: string
  periodDurationMins: number
  defaultPeriodsPerDay: number
  lunchEnabled: boolean
  lunchAfterPeriod: number
  lunchDurationMins: number
}

/** One school day, and the days of the week that have it. */
export interface BellSchedule extends BellTimings {
  days: BellScheduleDay[]
  /** In force as they stand. The timings only make them anew. */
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

/** Makes the items anew from the timings. What was changed in them by hand is lost. */
export const rebuildBellItems = (schedule: BellSchedule): BellSchedule => ({
  ...schedule,
  days: withPeriods(schedule.days, schedule.defaultPeriodsPerDay),
  bellItems: generateBellItems(schedule),
})

export const withPeriods = (days: readonly BellScheduleDay[], periods: number) =>
  days.map((day) => (day.active ? { ...day, periods } : day))
