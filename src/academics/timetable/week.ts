import type { TimetableSlotItem } from '../../data/timetable.ts'
import { type BellSchedule, type Weekday, weekdayNumber } from './bellSchedule.ts'
import { addMinutes, minutesBetween } from './clock.ts'
import { buildScheduleView, type PeriodRow } from './scheduleView.ts'

export interface WeekDay {
  name: Weekday
  /** 1 Monday to 7 Sunday. */
  number: number
  /** How many periods are taught. */
  periods: number
}

/** A section's slots, laid onto the days and periods of its schedule. */
export interface Week {
  /** Without days off. */
  days: WeekDay[]
  rows: PeriodRow[]
  slotAt: (dayOfWeek: number, period: number) => TimetableSlotItem | undefined
}

/** A period of the week that somebody wants to fill or change. */
export interface TimetableCellTarget {
  dayOfWeek: number
  periodIndex: number
  startsAt: string
  endsAt: string
  /** What stands there already. */
  slot?: TimetableSlotItem
}

/** Of several slots in one place the last one shows. */
export function buildWeek(schedule: BellSchedule, slots: readonly TimetableSlotItem[]): Week {
  const { days, periodRows } = buildScheduleView(schedule)
  const cells = new Map(slots.map((slot) => [`${slot.dayOfWeek}/${slot.periodIndex}`, slot]))
  return {
    days: days
      .filter(({ active, periods }) => active && periods > 0)
      .map(({ name, periods }) => ({ name, periods, number: weekdayNumber(name) })),
    rows: periodRows,
    slotAt: (dayOfWeek, period) => cells.get(`${dayOfWeek}/${period}`),
  }
}

/** Those that the week does not show: on a day off, or after the last period of a day. */
export const slotsWithoutPlace = ({ days }: Week, slots: readonly TimetableSlotItem[]) =>
  slots.filter((slot) => !days.some(({ number, periods }) => number === slot.dayOfWeek && slot.periodIndex <= periods))

export const hasPeriods = ({ days, rows }: Week) => days.length > 0 && rows.some(({ period }) => period !== null)

/** Where a new period goes if nobody says it: the first free place of the week, or the end of its shortest day. */
export function firstFreeCell({ days, rows, slotAt }: Week): TimetableCellTarget | null {
  for (const day of days) {
    for (const { period, start, end } of rows) {
      if (period === null || period > day.periods || slotAt(day.number, period)) continue
      return { dayOfWeek: day.number, periodIndex: period, startsAt: start, endsAt: end }
    }
  }
  const [shortest] = days.toSorted((a, b) => a.periods - b.periods)
  const last = rows.at(-1)
  if (!shortest || !last) return null
  let periodIndex = shortest.periods + 1
  // A stored schedule does not grow with the periods beyond it.
  while (slotAt(shortest.number, periodIndex)) periodIndex += 1
  const next = rows.find(({ period }) => period === periodIndex)
  const { start, end } = next ?? { start: last.end, end: addMinutes(last.end, minutesBetween(last.start, last.end)) }
  return { dayOfWeek: shortest.number, periodIndex, startsAt: start, endsAt: end }
}

/** A column of the grid, from 0, and a period. */
export type Cell = readonly [column: number, period: number]

const STEPS: Record<string, Cell> = { ArrowUp: [0, -1], ArrowDown: [0, 1], ArrowLeft: [-1, 0], ArrowRight: [1, 0] }

/** Where an arrow key leads: over breaks, and over periods that are not taught on a day. */
export function cellBeyond(days: readonly WeekDay[], [column, period]: Cell, key: string): Cell | null {
  const step = STEPS[key]
  if (!step) return null
  const most = Math.max(...days.map(({ periods }) => periods))
  const isTaught = () => period <= (days[column]?.periods ?? 0)
  do {
    column += step[0]
    period += step[1]
  } while (days[column] && period >= 1 && period <= most && !isTaught())
  return period >= 1 && isTaught() ? [column, period] : null
}
