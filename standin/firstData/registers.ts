/*
 * Writes attendance registers for the active year of an institute. `addRegisters` first stores the
 * rules, then makes one writer for each section with active students and calls it for the past
 * days, oldest first, and for today. The writer marks each seat once a day and copies those marks
 * into a register for each slot that the section's rule asks for. Enrollments, timetable, holidays
 * and leave are read from the world, so they must be in place beforehand.
 */
import type { AttendanceRegisterDto, AttendanceStatus } from '../../src/data/attendance/attendance.ts'
import type {
  AttendanceConfigDto,
  AttendanceMethod,
  AttendanceOwner,
} from '../../src/data/attendance/attendanceConfig.ts'
import type { SectionDto } from '../../src/data/classes/classes.ts'
import { rollRank } from '../academics/enrollments.ts'
import { peopleOnLeave } from '../attendance/leave.ts'
import { markIdFor } from '../attendance/registers.ts'
import { idFor } from '../kit/ids.ts'
import { sortedBy } from '../kit/lists.ts'
import { addDays, addMonths, timeOn, today, weekday } from '../kit/time.ts'
import type { World } from '../world.ts'
import { yearOf } from './academics.ts'
import { NEEMGROVE, type Place } from './place.ts'
import { Random } from './random.ts'
import { schoolDaysBefore } from './schoolDays.ts'

/** The share of students who are absent on a usual day. */
const USUAL_ABSENCE = 0.04
/**
 * Keys are class code and section code joined by a hyphen; sections not listed fall back to
 * `USUAL_ABSENCE`.
 */
const ABSENCE: Record<string, number> = { 'CLASS-7-A': 0.15, 'CLASS-8-B': 0.26 }

/** How many months ago registers were written. One month is missing on purpose. */
const MONTHS_BACK = [7, 6, 5, 3, 2, 1]

/**
 * The optional part carries a period's own fields, which replace the nulls in the register.
 */
type Slot = Pick<AttendanceRegisterDto, 'slotKind' | 'slotCode' | 'slotLabel'> & Partial<AttendanceRegisterDto>

const FULL_DAY: Slot = { slotKind: 'day', slotCode: 'slot:day', slotLabel: 'Full day' }
const HALF_DAYS: Slot[] = [
  { slotKind: 'morning', slotCode: 'slot:morning', slotLabel: 'Morning' },
  { slotKind: 'afternoon', slotCode: 'slot:afternoon', slotLabel: 'Afternoon' },
]

interface Writing {
  status?: AttendanceRegisterDto['status']
  /** Number of slots with a register. Missing: all slots of the day. */
  slots?: number
  /** Number of absent students, taken from the top of the list. Missing: chosen at random. */
  absentees?: number
}

/** Sections whose attendance for today is incomplete. Null means that the section has no register of today. */
const TODAY: Record<string, Writing | null> = {
  'CLASS-9-A': { status: 'draft', slots: 1, absentees: 1 },
  'CLASS-10-A': null,
  'CLASS-11-A': { slots: 1 },
  'CLASS-11-B': { slots: 1 },
  'CLASS-12-A': { status: 'draft' },
}

/** Adds the attendance rules. Returns those now in force: `byClass` for some classes, and `ofAll` for the others. */
function addConfigs(world: World, place: Place) {
  const { startsOn } = yearOf(world, place, 'active')
  // Without a class code the rule covers the whole institute. A rule that starts in the future
  // gets a creation time two days ago, so that it does not seem to be created later than today.
  const add = (method: AttendanceMethod, owner: AttendanceOwner, classCode?: string, effectiveFrom = startsOn) =>
    world.attendanceConfigs.add({
      id: place.id(`attendance-config/${effectiveFrom}/${classCode ?? 'all'}`),
      instituteId: place.instituteId,
      effectiveFrom,
      method,
      owner,
      scope: classCode ? 'class' : 'institute',
      classCodes: classCode ? [classCode] : [],
      sectionCodes: [],
      createdAt: timeOn(effectiveFrom > today() ? addDays(today(), -2) : startsOn),
      createdByUserProfileId: place === NEEMGROVE ? idFor('account/vidya.hegde') : null,
    })
  if (place !== NEEMGROVE) return { ofAll: add('daily', 'class_teacher'), byClass: {} }
  // Takes effect on the first of next month, so it is stored but left out of the result, and
  // CLASS-10 is still written under `ofAll`.
  add('morning_first_period', 'attendance_incharge', 'CLASS-10', addMonths(`${today().slice(0, 7)}-01`, 1))
  return {
    ofAll: add('daily', 'attendance_incharge'),
    byClass: {
      'CLASS-9': add('morning_afternoon', 'attendance_incharge', 'CLASS-9'),
      'CLASS-11': add('period_wise', 'attendance_incharge', 'CLASS-11'),
      'CLASS-12': add('daily', 'class_teacher', 'CLASS-12'),
    },
  }
}

/**
 * Positions are counted afresh after sorting: periods stored as 1, 2 and 4 get the indexes 0, 1
 * and 2 and the labels P1, P2 and P3. A weekday without active periods gives an empty list and
 * thus no register.
 */
function periodsOf(world: World, sectionId: string, day: string): Slot[] {
  const periods = world.timetableSlots.where({ sectionId, dayOfWeek: weekday(day), status: 'active' })
  return sortedBy(periods, ({ periodIndex }) => [periodIndex]).map((period, periodIndex) => {
    const { subjectId } = world.timetableAssignments.get(period.teacherAssignmentId)!
    const subjectLabel = world.subjects.get(subjectId)!.name
    return {
      slotKind: 'period',
      slotCode: `slot:period:${periodIndex}`,
      slotLabel: `P${periodIndex + 1} · ${subjectLabel}`,
      periodIndex,
      timetableSlotId: period.id,
      subjectLabel,
      startsAt: period.startsAt,
      endsAt: period.endsAt,
    }
  })
}

function slotsOf(world: World, sectionId: string, day: string, { method }: AttendanceConfigDto): Slot[] {
  if (method === 'period_wise') return periodsOf(world, sectionId, day)
  // Any other method, including 'morning_first_period', gets a single full-day slot.
  return method === 'morning_afternoon' ? HALF_DAYS : [FULL_DAY]
}

/** Returns a function that writes one section's registers of a day. Absent students are absent in all slots. */
function registerWriter(world: World, place: Place, section: SectionDto, label: string, config: AttendanceConfigDto) {
  const { id: sectionId, academicYearId, classId } = section
  // The generator belongs to one section, so its absences do not depend on other sections, but
  // they do depend on the order in which the days are written.
  const random = new Random(`${place.key}/register/${label}`)
  const seats = sortedBy(world.enrollments.where({ sectionId, status: 'active' }), rollRank)

  return (attendanceDate: string, { status = 'submitted', slots, absentees }: Writing = {}) => {
    const away = peopleOnLeave(world, place.instituteId, attendanceDate)
    const marks = seats.map(({ id: enrollmentId, studentId }, index) => {
      // A given number marks the first seats in roll order: 1 means only the first student. The
      // draw comes before the leave check, so a leave does not shift the draws of the students
      // after it.
      const isAbsent = absentees === undefined ? random.chance(ABSENCE[label] ?? USUAL_ABSENCE) : index < absentees
      const mark: AttendanceStatus = away.has(studentId) ? 'leave' : isAbsent ? 'absent' : 'present'
      return { enrollmentId, studentId, status: mark }
    })
    // Without `slots` the slice keeps the full list; 1 keeps just the morning or the first period.
    for (const slot of slotsOf(world, sectionId, attendanceDate, config).slice(0, slots)) {
      const id = place.id(`register/${attendanceDate}/${label}/${slot.slotCode}`)
      world.attendanceRegisters.add({
        id,
        instituteId: place.instituteId,
        academicYearId,
        classId,
        sectionId,
        configVersionId: config.id,
        attendanceDate,
        periodIndex: null,
        timetableSlotId: null,
        subjectLabel: null,
        startsAt: null,
        endsAt: null,
        status,
        method: config.method,
        owner: config.owner,
        ...slot,
        marks: marks.map((mark) => ({ id: markIdFor(id, mark.enrollmentId), ...mark })),
      })
    }
  }
}

/** Registers of today, of the last five school days and of one day in each of six earlier months. */
export function addRegisters(world: World, place: Place) {
  const { ofAll, byClass } = addConfigs(world, place)
  // The tenth exists in each month, so going back by months stays clear of month ends; the
  // register falls on the last school day before it.
  const tenth = `${today().slice(0, 7)}-10`
  const days = [
    ...MONTHS_BACK.flatMap((months) => schoolDaysBefore(world, place, addMonths(tenth, -months), 1)),
    ...schoolDaysBefore(world, place, today(), 5).reverse(),
  ]
  const taught = new Set(world.enrollments.where({ status: 'active' }).map(({ sectionId }) => sectionId))
  const { id: academicYearId } = yearOf(world, place, 'active')
  for (const section of world.sections.where({ academicYearId }).filter(({ id }) => taught.has(id))) {
    const { code } = world.classes.get(section.classId)!
    const label = `${code}-${section.code}`
    const write = registerWriter(world, place, section, label, byClass[code as keyof typeof byClass] ?? ofAll)
    for (const day of days) write(day)
    // An unlisted section gives undefined, which makes `write` use its defaults; only null skips
    // today.
    const now = place === NEEMGROVE ? TODAY[label] : {}
    if (now !== null) write(today(), now)
  }
}
