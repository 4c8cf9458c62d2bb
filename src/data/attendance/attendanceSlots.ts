import type { DateKey } from '../../core/format/dates.ts'
import type { TimetableSlotDto } from '../academics/timetable.ts'
import { clockLabel } from '../clockLabel.ts'
import type { AttendanceRegisterDto } from './attendance.ts'
import { type AttendanceConfigDto, type AttendanceMethod, inOrderOfStart } from './attendanceConfig.ts'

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

/** 1 is Monday and 7 is Sunday, as in the timetable. NaN for an invalid date, so that no period matches. */
const weekdayOf = (date: DateKey) => {
  const day = new Date(`${date}T12:00:00`).getDay()
  return day === 0 ? 7 : day
}

/** Returns the periods that are taught on the date. Leaves out drafts, because they are not taught yet. */
export function periodsOn<Period extends Pick<TimetableSlotDto, 'dayOfWeek' | 'status'>>(
  date: DateKey,
  periods: readonly Period[],
): Period[] {
  const weekday = weekdayOf(date)
  return periods.filter(({ status, dayOfWeek }) => status === 'active' && dayOfWeek === weekday)
}

/**
 * Returns one slot for each period of the day. Slots are numbered by their order in the day: the first one is P1,
 * whatever the number of its period in the timetable.
 */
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

/**
 * The newest rules in force for a section on a day. Rules for the section take precedence over those for its class, and
 * these over the institute's.
 */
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
