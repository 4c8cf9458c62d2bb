import type { TimetableSlotItem } from '../../data/academics/timetable.ts'
import { type BellSchedule, type Weekday, weekdayNumber } from './bellSchedule.ts'
import { addMinutes, minutesBetween } from './clock.ts'
import { buildScheduleView, type PeriodRow } from './scheduleView.ts'

export interface WeekDay {
  name: Weekday
  /** From 1 for Monday to 7 for Sunday. */
  number: number
  /** Number of periods on this day. */
  periods: number
}

/** A section's slots by day and period of its schedule. */
export interface Week {
  /** Working days only. */
  days: WeekDay[]
  rows: PeriodRow[]
  slotAt: (dayOfWeek: number, period: number) => TimetableSlotItem | undefined
}

/** The period that the user wants to fill or change. */
export interface TimetableCellTarget {
  dayOfWeek: number
  periodIndex: number
  startsAt: string
  endsAt: string
  /** The slot to change. Undefined for a free period. */
  slot?: TimetableSlotItem
}

/** Arranges a section's slots by day and period. If several slots share a cell, the last one shows. */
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

/** The slots that the week does not show: on a day off, or after the last period of a day. */
export const slotsWithoutPlace = ({ days }: Week, slots: readonly TimetableSlotItem[]) =>
  slots.filter((slot) => !days.some(({ number, periods }) => number === slot.dayOfWeek && slot.periodIndex <= periods))

export const hasPeriods = ({ days, rows }: Week) => days.length > 0 && rows.some(({ period }) => period !== null)

/** The suggested place for a new period: the first free cell of the week, or the end of its shortest day. */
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
  // Skip periods that exist beyond the end of the stored schedule.
  while (slotAt(shortest.number, periodIndex)) periodIndex += 1
  const next = rows.find(({ period }) => period === periodIndex)
  const { start, end } = next ?? { start: last.end, end: addMinutes(last.end, minutesBetween(last.start, last.end)) }
  return { dayOfWeek: shortest.number, periodIndex, startsAt: start, endsAt: end }
}

/** Column index from 0, and period number from 1. */
export type Cell = readonly [column: number, period: number]

const STEPS: Record<string, Cell> = { ArrowUp: [0, -1], ArrowDown: [0, 1], ArrowLeft: [-1, 0], ArrowRight: [1, 0] }

/** The cell that an arrow key leads to, skipping periods that a day does not have. */
export function nextCellByKey(days: readonly WeekDay[], [column, period]: Cell, key: string): Cell | null {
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
