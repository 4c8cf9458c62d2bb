import type { DateKey } from '../core/format/dates.ts'
import type { AttendanceRegisterDto } from './attendance.ts'
import { type AttendanceConfigDto, type AttendanceMethod, inOrderOfStart } from './attendanceConfig.ts'
import { clockLabel } from './clockLabel.ts'
import type { TimetableSlotDto } from './timetable.ts'

/** One time of the day at which a section's attendance is taken, before there is a register for it. */
export type AttendanceRegisterSlot = Pick<
  AttendanceRegisterDto,
  'slotKind' | 'slotCode' | 'slotLabel' | 'periodIndex'
> &
  Partial<Pick<AttendanceRegisterDto, 'timetableSlotId' | 'subjectLabel' | 'startsAt' | 'endsAt'>>

export type AttendancePeriod = Pick<
  TimetableSlotDto,
  'id' | 'dayOfWeek' | 'periodIndex' | 'startsAt' | 'endsAt' | 'status'
> & { subjectLabel: string }

const wholeSession = (slotKind: 'day' | 'morning' | 'afternoon', slotCode: string, slotLabel: string) =>
  ({ slotKind, slotCode, slotLabel, periodIndex: null }) satisfies AttendanceRegisterSlot

const DAY_SLOT = wholeSession('day', 'slot:day', 'Full day')
const MORNING_SLOTS: Partial<Record<AttendanceMethod, AttendanceRegisterSlot>> = {
  morning_first_period: wholeSession('morning', 'slot:morning-first', 'Morning · First Period'),
  morning_afternoon: wholeSession('morning', 'slot:morning', 'Morning'),
}
export const afternoonAttendanceSlot = wholeSession('afternoon', 'slot:afternoon', 'Afternoon')

/** The first slot of a day. */
export const attendanceSlotForMethod = (method: AttendanceMethod): AttendanceRegisterSlot =>
  MORNING_SLOTS[method] ?? DAY_SLOT

/** 1 Monday to 7 Sunday, as timetables count. NaN, which no period has, for what is no day. */
const weekdayOf = (date: DateKey) => {
  const day = new Date(`${date}T12:00:00`).getDay()
  return day === 0 ? 7 : day
}

/** Drafts of the timetable are not taught yet. */
export function periodsOn<Period extends Pick<TimetableSlotDto, 'dayOfWeek' | 'status'>>(
  date: DateKey,
  periods: readonly Period[],
): Period[] {
  const weekday = weekdayOf(date)
  return periods.filter(({ status, dayOfWeek }) => status === 'active' && dayOfWeek === weekday)
}

/** Numbered by their place in the day: its first period is P1, whatever number the timetable gives it. */
export function buildPeriodAttendanceSlots(
  periods: readonly AttendancePeriod[],
  date: DateKey,
): AttendanceRegisterSlot[] {
  return periodsOn(date, periods)
    .toSorted((a, b) => a.periodIndex - b.periodIndex)
    .map(({ id, startsAt, endsAt, ...period }, position) => {
      const subjectLabel = period.subjectLabel.trim() || 'Period'
      return {
        slotKind: 'period',
        slotCode: `slot:period:${position}`,
        slotLabel: `P${position + 1} · ${subjectLabel}`,
        periodIndex: position,
        timetableSlotId: id,
        subjectLabel,
        startsAt: clockLabel(startsAt),
        endsAt: clockLabel(endsAt),
      }
    })
}

interface AttendancePlace {
  configs: readonly AttendanceConfigDto[]
  attendanceDate: DateKey
  classCode: string
  sectionCode: string
}

const includes = (codes: string[] | undefined, wanted: string) => codes?.some((code) => code.trim() === wanted.trim())

/** The rules for one section and day: its own before those of its class and of the institute, and then the newest. */
export function resolveAttendanceConfigVersion({
  configs,
  attendanceDate,
  classCode,
  sectionCode,
}: AttendancePlace): AttendanceConfigDto | null {
  const begun = inOrderOfStart(configs.filter(({ effectiveFrom }) => effectiveFrom <= attendanceDate))
  return (
    begun.findLast((config) => config.scope === 'section' && includes(config.sectionCodes, sectionCode)) ??
    begun.findLast((config) => config.scope === 'class' && includes(config.classCodes, classCode)) ??
    begun.findLast(({ scope }) => scope === 'institute') ??
    null
  )
}
