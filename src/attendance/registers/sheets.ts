import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import type { EnrollmentDto } from '../../data/academics/enrollments.ts'
import type { AttendanceRegisterDto, AttendanceStatus } from '../../data/attendance/attendance.ts'
import type { AttendanceRegisterSlot } from '../../data/attendance/attendanceSlots.ts'
import { byId } from '../../data/byId.ts'
import { fallbackEntityLabel } from '../../data/entityLabel.ts'
import type { StudentListItem } from '../../data/people/students.ts'
import { profileContradicting } from '../../people/students/otherStatus.ts'
import { useWaitingWrites } from '../../shell/offline/useWaitingWrites.ts'

/** Statuses by enrollment id. */
export type Marks = Readonly<Record<Uuid, AttendanceStatus>>

export interface RosterItem {
  /** Enrollment id. */
  id: Uuid
  studentId: Uuid
  name: string
  roll: string
  /** "Transferred in profile", if the profile contradicts the enrollment; otherwise empty. */
  profile?: string
  /** Null if not marked yet. */
  status: AttendanceStatus | null
}

/** One attendance slot with its marks, whether or not it has a register yet. */
export interface AttendanceSheet {
  slot: Pick<AttendanceRegisterSlot, 'slotCode' | 'slotLabel'>
  /** Undefined until the service has created it. */
  register: AttendanceRegisterDto | undefined
  /** Some marks are in the offline queue. */
  isWaiting: boolean
  /** Marks from this device that contradict the register, because a colleague saved theirs first. */
  refused: Marks
  items: RosterItem[]
}

type WaitingRegister = Pick<AttendanceRegisterDto, 'sectionId' | 'attendanceDate' | 'slotCode'> & {
  marks: { enrollmentId: Uuid; status: AttendanceStatus }[]
}

/** Attendance marks in the offline queue, for all registers. */
export const useWaitingRegisters = () =>
  useWaitingWrites<WaitingRegister>(({ path }) => path.startsWith('/api/v1/attendance/registers'))

/** Queued marks, keyed by register id or, for a new register, by slot code. */
function waitingMarks(writes: SectionDay['waiting'], sectionId: Uuid, date: DateKey) {
  const waiting = new Map<string, Marks>()
  // Writes are listed newest first. Apply the oldest first, so that the newest mark wins.
  for (const { method, path, fields } of writes.toReversed()) {
    const isHere = fields.sectionId === sectionId && fields.attendanceDate === date
    const isNew = method !== 'PATCH'
    const key = isNew ? isHere && fields.slotCode : path.split('/').at(-1)
    if (!key || !fields.marks) continue
    // In a new register, present is only the default, so it must not override an absence marked by a colleague.
    const chosen = fields.marks.filter(({ status }) => !isNew || status !== 'present')
    const marks = Object.fromEntries(chosen.map((mark) => [mark.enrollmentId, mark.status]))
    waiting.set(key, { ...waiting.get(key), ...marks })
  }
  return waiting
}

/** The students who are in a register, but no longer in the section's roster. */
export function movedStudents(registers: readonly AttendanceRegisterDto[], roster: readonly EnrollmentDto[]): Uuid[] {
  const known = byId(roster)
  const moved = registers.flatMap(({ marks }) => marks.filter(({ enrollmentId }) => !known.has(enrollmentId)))
  return [...new Set(moved.map(({ studentId }) => studentId))].sort()
}

interface SectionDay {
  sectionId: Uuid
  date: DateKey
  registers: readonly AttendanceRegisterDto[]
  slots: readonly AttendanceRegisterSlot[]
  roster: readonly EnrollmentDto[]
  /** Profiles of the students in the roster and in the registers. */
  profiles: readonly StudentListItem[]
  /** Students with approved leave on that day. */
  onLeave: ReadonlySet<Uuid>
  waiting: ReturnType<typeof useWaitingRegisters>
}

/** The section's registers of the day, followed by the slots without a register. */
export function attendanceSheets(day: SectionDay): AttendanceSheet[] {
  const { sectionId, date, registers, slots, roster, onLeave } = day
  const profiles = byId(day.profiles)
  const waiting = waitingMarks(day.waiting, sectionId, date)
  const active = roster.filter(({ status }) => status === 'active')
  const toItem = (person: EnrollmentDto, status: AttendanceStatus | null): RosterItem => {
    const { id, studentId, studentName, rollNo } = person
    return {
      id,
      studentId,
      name: studentName || fallbackEntityLabel(studentId, 'Student'),
      roll: rollNo ?? '',
      status,
      profile: profileContradicting(person, profiles.get(studentId)),
    }
  }

  function sheetOf(register: AttendanceRegisterDto): AttendanceSheet {
    const isDraft = register.status === 'draft'
    // A new register can still be queued although the service has one for the slot: a colleague was faster, or the
    // response was lost.
    const waitingRegister = waiting.get(register.slotCode)
    const sent = { ...waitingRegister, ...waiting.get(register.id) }
    const marked = register.marks.map(({ enrollmentId, studentId, status }): RosterItem => {
      const person = roster.find(({ id }) => id === enrollmentId)
      const nameless = {
        id: enrollmentId,
        studentId,
        name: profiles.get(studentId)?.name ?? fallbackEntityLabel(studentId, 'Student'),
        roll: '',
        status,
      }
      return person ? toItem(person, status) : nameless
    })
    // Students who joined the section later still need a mark.
    const joined = active.filter(({ id }) => isDraft && marked.every((item) => item.id !== id))
    const items = [...marked, ...joined.map((person) => toItem(person, null))]
    return {
      slot: register,
      register,
      isWaiting: isDraft && Object.keys(sent).length > 0,
      refused: changedMarks(marked, isDraft ? waitingRegister : sent),
      items: isDraft ? withMarks(items, sent) : items,
    }
  }

  const taken = new Set(registers.map(({ slotCode }) => slotCode))
  const open = slots.filter(({ slotCode }) => !taken.has(slotCode))
  return [
    ...registers.map(sheetOf),
    ...open.map((slot): AttendanceSheet => {
      const own = waiting.get(slot.slotCode)
      const items = active.map((person) => {
        // The service records approved leave whatever is marked.
        if (onLeave.has(person.studentId)) return toItem(person, 'leave')
        const item = toItem(person, own?.[person.id] ?? 'present')
        // Do not assume that students are present if their profile says they have left.
        return item.profile && !own?.[person.id] ? { ...item, status: null } : item
      })
      return { slot, register: undefined, isWaiting: own !== undefined, refused: {}, items }
    }),
  ]
}

/**
 * Returns the students with the marks applied, except those on approved leave, which cannot be changed in a register.
 */
export const withMarks = (items: readonly RosterItem[], marks: Marks = {}): RosterItem[] =>
  items.map((item) => (item.status === 'leave' ? item : { ...item, status: marks[item.id] ?? item.status }))

/** Returns only marks that differ from the sheet, so that colleagues' later changes to the others stay visible. */
export const changedMarks = (items: readonly RosterItem[], marks: Marks = {}): Marks =>
  Object.fromEntries(
    withMarks(items, marks).flatMap(({ id, status }, index) =>
      status && status !== items[index]!.status ? [[id, status]] : [],
    ),
  )

export const isMarkedAs = (items: readonly RosterItem[], { marks }: Pick<AttendanceRegisterDto, 'marks'>) =>
  items.every(({ id, status }) => marks.some((mark) => mark.enrollmentId === id && mark.status === status))
