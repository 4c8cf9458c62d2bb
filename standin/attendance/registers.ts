import type {
  AttendanceMarkDto,
  AttendanceRegisterDto,
  AttendanceStatus,
} from '../../src/data/attendance/attendance.ts'
import { rollRank } from '../academics/enrollments.ts'
import { checkSection, classKey, sectionRank } from '../academics/sections.ts'
import { accessOf } from '../identity/access.ts'
import type { Api, Call } from '../kit/api.ts'
import { clock, day, fixed, idOf, list, nullable, object, oneOf, orElse, text, whole } from '../kit/body.ts'
import { idFor } from '../kit/ids.ts'
import { sortedBy } from '../kit/lists.ts'
import { conflict, forbidden } from '../kit/refusal.ts'
import { resource } from '../kit/resource.ts'
import type { World } from '../world.ts'
import { peopleOnLeave } from './leave.ts'

const SLOT_KINDS = ['day', 'morning', 'afternoon', 'period'] as const

/**
 * The id of a student's mark in a register. It is derived from the register and the enrollment, because a draft's marks
 * are rebuilt on each read and must keep their ids.
 */
export const markIdFor = (registerId: string, enrollmentId: string) => idFor(`mark/${registerId}/${enrollmentId}`)

/**
 * Returns one mark for each student: leave if approved, else the chosen status, else the previous one, else present.
 * Students who joined later get a mark too, because the draft could not be submitted without it. Chosen marks for
 * anybody else are ignored, because a delayed request may still include students who have left.
 */
function marksFor(
  world: World,
  register: AttendanceRegisterDto,
  chosen: ReadonlyMap<string, AttendanceStatus> = new Map(),
): AttendanceMarkDto[] {
  const { id, instituteId, sectionId, attendanceDate, marks } = register
  const away = peopleOnLeave(world, instituteId, attendanceDate)
  const before = new Map(marks.map((mark) => [mark.enrollmentId, mark.status]))
  const seats = world.enrollments
    .where({ sectionId })
    .filter((enrollment) => enrollment.status === 'active' || before.has(enrollment.id))
  return sortedBy(seats, rollRank).map(({ id: enrollmentId, studentId }) => ({
    id: markIdFor(id, enrollmentId),
    studentId,
    enrollmentId,
    status: away.has(studentId) ? 'leave' : (chosen.get(enrollmentId) ?? before.get(enrollmentId) ?? 'present'),
  }))
}

const isSame = (marks: AttendanceMarkDto[], others: AttendanceMarkDto[]) =>
  marks.length === others.length && marks.every(({ status }, index) => status === others[index]!.status)

/**
 * Throws if the caller may not take the register. Teachers take some registers in their own portal, and attendance
 * coordinators take only those of their assigned sections.
 */
function checkTaker({ world, caller }: Call, { owner, instituteId, classId, sectionId }: AttendanceRegisterDto) {
  if (owner !== 'attendance_incharge') throw forbidden('Teachers take this register in their portal.')
  const { role, assignedSectionKeys } = accessOf(world, caller, instituteId)!
  const ownKey = `${classKey(world.classes.get(classId)!.name)}::${world.sections.get(sectionId)!.name}`.toLowerCase()
  const isAssigned = assignedSectionKeys.some((key) => key.toLowerCase() === ownKey)
  if (role?.systemKey === 'attendance_coordinator' && !isAssigned) throw forbidden('This section is not one of yours.')
}

export function registers(api: Api) {
  api.post('/attendance/registers/:id/submit', (call) => {
    const { world } = call
    const register = call.record(world.attendanceRegisters)
    if (register.status === 'submitted') return register
    checkTaker(call, register)
    return world.attendanceRegisters.change(register.id, { status: 'submitted', marks: marksFor(world, register) })
  })

  resource(api, {
    path: '/attendance/registers',
    records: 'attendanceRegisters',
    body: {
      academicYearId: fixed(idOf('academicYears')),
      classId: fixed(idOf('classes')),
      sectionId: fixed(idOf('sections')),
      configVersionId: fixed(idOf('attendanceConfigs')),
      attendanceDate: fixed(day),
      slotKind: fixed(oneOf(...SLOT_KINDS)),
      slotCode: fixed(text({ form: /^slot:(day|morning-first|morning|afternoon|period:\d+)$/ })),
      slotLabel: text({ max: 200 }),
      periodIndex: nullable(whole()),
      timetableSlotId: orElse(nullable(idOf('timetableSlots')), null),
      subjectLabel: orElse(nullable(text({ max: 200 })), null),
      startsAt: orElse(nullable(clock), null),
      endsAt: orElse(nullable(clock), null),
    },
    besides: {
      marks: list(object({ enrollmentId: idOf('enrollments'), status: oneOf('present', 'absent', 'leave') })),
    },
    fresh: ({ configVersionId }, { world }) => {
      const { method, owner } = world.attendanceConfigs.get(configVersionId)!
      return { method, owner, status: 'draft' as const, marks: [] }
    },
    filters: ['academicYearId', 'sectionId', 'attendanceDate', 'status'],
    order: (register, world) => [
      register.attendanceDate,
      ...sectionRank(world, register),
      SLOT_KINDS.indexOf(register.slotKind),
      register.periodIndex ?? 0,
    ],
    settle: (next, previous, call, { marks = [] }) => {
      const { world } = call
      checkSection(world, next)
      checkTaker(call, next)
      if (previous?.status === 'submitted') throw conflict('This register is submitted: its marks are final.')
      const chosen = new Map(marks.map(({ enrollmentId, status }) => [enrollmentId, status]))
      const register = { ...next, marks: marksFor(world, next, chosen) }
      if (previous) return register

      const { sectionId, attendanceDate, slotCode } = next
      const [existing] = world.attendanceRegisters.where({ sectionId, attendanceDate, slotCode })
      if (!existing) return register
      // The client is retrying a create whose response was lost.
      if (existing.status === 'draft' && isSame(marksFor(world, existing), register.marks)) return existing
      throw conflict('A register for this section, day and slot already exists.')
    },
    answer: (found, world) =>
      found.map((register) =>
        register.status === 'draft' ? { ...register, marks: marksFor(world, register) } : register,
      ),
  })
}
