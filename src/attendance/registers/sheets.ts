import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import type { AttendanceRegisterDto, AttendanceStatus } from '../../data/attendance.ts'
import type { AttendanceRegisterSlot } from '../../data/attendanceSlots.ts'
import { byId } from '../../data/byId.ts'
import type { EnrollmentDto } from '../../data/enrollments.ts'
import { fallbackEntityLabel } from '../../data/entityLabel.ts'
import type { StudentListItem } from '../../data/students.ts'
import { profileContradicting } from '../../people/students/otherStatus.ts'
import { useWaitingWrites } from '../../shell/offline/useWaitingWrites.ts'

/** By enrollment. */
export type Marks = Readonly<Record<Uuid, AttendanceStatus>>

export interface RosterItem {
  /** Of the enrollment. */
  id: Uuid
  studentId: Uuid
  name: string
  roll: string
  /** What the profile says of a student who has left by it. */
  profile?: string
  /** Null: nobody has marked this student yet. */
  status: AttendanceStatus | null
}

/** One slot of the day and the marks in it, whether there is a register for it already or not. */
export interface AttendanceSheet {
  slot: Pick<AttendanceRegisterSlot, 'slotCode' | 'slotLabel'>
  /** Undefined until the service has one. */
  register: AttendanceRegisterDto | undefined
  /** The marks have not left this device. */
  isWaiting: boolean
  /** Marks of this device that the register says otherwise, since somebody else was faster. */
  refused: Marks
  items: RosterItem[]
}

type WaitingRegister = Pick<AttendanceRegisterDto, 'sectionId' | 'attendanceDate' | 'slotCode'> & {
  marks: { enrollmentId: Uuid; status: AttendanceStatus }[]
}

/** The marks of any register that have not left this device. */
export const useWaitingRegisters = () =>
  useWaitingWrites<WaitingRegister>(({ path }) => path.startsWith('/api/v1/attendance/registers'))

/** What waits on this device to be sent: under the id of its register, or under the slot of a new one. */
function waitingMarks(writes: SectionDay['waiting'], sectionId: Uuid, date: DateKey) {
  const waiting = new Map<string, Marks>()
  // The list stands newest first, and the newest marks count.
  for (const { method, path, fields } of writes.toReversed()) {
    const isHere = fields.sectionId === sectionId && fields.attendanceDate === date
    const isNew = method !== 'PATCH'
    const key = isNew ? isHere && fields.slotCode : path.split('/').at(-1)
    if (!key || !fields.marks) continue
    // In a new register everybody begins as present: that contradicts nobody who has marked them absent meanwhile.
    const chosen = fields.marks.filter(({ status }) => !isNew || status !== 'present')
    const marks = Object.fromEntries(chosen.map((mark) => [mark.enrollmentId, mark.status]))
    waiting.set(key, { ...waiting.get(key), ...marks })
  }
  return waiting
}

interface SectionDay {
  sectionId: Uuid
  date: DateKey
  registers: readonly AttendanceRegisterDto[]
  slots: readonly AttendanceRegisterSlot[]
  roster: readonly EnrollmentDto[]
  profiles: readonly StudentListItem[]
  /** Those whose leave for the day is approved. */
  onLeave: ReadonlySet<Uuid>
  waiting: ReturnType<typeof useWaitingRegisters>
}

/** The registers of a section's day, and after them the slots that still have none. */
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
    // A new register may wait although there is one: somebody else was faster, or its answer got lost.
    const twin = waiting.get(register.slotCode)
    const sent = { ...twin, ...waiting.get(register.id) }
    const marked = register.marks.map(({ enrollmentId, studentId, status }): RosterItem => {
      const person = roster.find(({ id }) => id === enrollmentId)
      const nameless = {
        id: enrollmentId,
        studentId,
        name: fallbackEntityLabel(studentId, 'Student'),
        roll: '',
        status,
      }
      return person ? toItem(person, status) : nameless
    })
    // Who has joined the section since needs a mark as well.
    const joined = active.filter(({ id }) => isDraft && marked.every((item) => item.id !== id))
    const items = [...marked, ...joined.map((person) => toItem(person, null))]
    return {
      slot: register,
      register,
      isWaiting: isDraft && Object.keys(sent).length > 0,
      refused: changedMarks(marked, isDraft ? twin : sent),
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
        // As the service will record them, whatever is marked.
        if (onLeave.has(person.studentId)) return toItem(person, 'leave')
        const item = toItem(person, own?.[person.id] ?? 'present')
        // Nobody is present unasked who has left by the profile.
        return item.profile && !own?.[person.id] ? { ...item, status: null } : item
      })
      return { slot, register: undefined, isWaiting: own !== undefined, refused: {}, items }
    }),
  ]
}

/** An approved leave is nobody's to change here. */
export const withMarks = (items: readonly RosterItem[], marks: Marks = {}): RosterItem[] =>
  items.map((item) => (item.status === 'leave' ? item : { ...item, status: marks[item.id] ?? item.status }))

/** Only what differs from the sheet: the marks of others show through in the rest. */
export const changedMarks = (items: readonly RosterItem[], marks: Marks = {}): Marks =>
  Object.fromEntries(
    withMarks(items, marks).flatMap(({ id, status }, index) =>
      status && status !== items[index]!.status ? [[id, status]] : [],
    ),
  )

export const isMarkedAs = (items: readonly RosterItem[], { marks }: Pick<AttendanceRegisterDto, 'marks'>) =>
  items.every(({ id, status }) => marks.some((mark) => mark.enrollmentId === id && mark.status === status))
