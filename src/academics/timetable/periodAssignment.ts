import { unqueuedApiClient } from '../../core/api/unqueued.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { listTimetableAssignments, type TimetableAssignmentDto } from '../../data/academics/teacherAssignments.ts'
import type { TimetableSlotItem } from '../../data/academics/timetable.ts'
import { rowsOrEmpty } from '../../data/loading.ts'
import type { TimetableSectionOption } from './sectionOptions.ts'
import { createTimetableAssignment, createTimetableSlot, updateTimetableSlot } from './timetableWrites.ts'

export interface Pair {
  subjectId: Uuid
  teacherId: Uuid
}

/** The form values for one period. */
export interface PeriodValues extends Pair {
  sectionId: Uuid
  dayOfWeek: string
  periodIndex: number
  startsAt: string
  endsAt: string
  room: string
}

/** The assignment of a subject to a teacher, if it is active or already used by the period (`ownId`). */
export const findPair = <Assignment extends TimetableAssignmentDto>(
  assignments: readonly Assignment[],
  { subjectId, teacherId }: Pair,
  ownId?: Uuid,
) =>
  assignments.find(
    (assignment) =>
      assignment.subjectId === subjectId &&
      assignment.teacherId === teacherId &&
      (assignment.status === 'active' || assignment.id === ownId),
  )

const toApiTime = (time: string) => (/^\d\d:\d\d$/.test(time.trim()) ? `${time.trim()}:00` : time.trim())

interface PeriodAssignment {
  instituteId: Uuid
  section: TimetableSectionOption
  /** The existing assignment of the subject to the teacher. If undefined, a new one is created. */
  assignmentId: Uuid | undefined
  /** The period to change, or undefined for a new one. */
  slot: TimetableSlotItem | undefined
}

/** Assigns subject and teacher to a period. A new period is a draft until the section is published. */
export async function savePeriodAssignment(values: PeriodValues, { instituteId, section, ...known }: PeriodAssignment) {
  const { slot, assignmentId } = known
  const fields = {
    teacherAssignmentId: assignmentId ?? (await createPair(values, instituteId, section)),
    dayOfWeek: Number(values.dayOfWeek),
    periodIndex: values.periodIndex,
    startsAt: toApiTime(values.startsAt),
    endsAt: toApiTime(values.endsAt),
    room: values.room.trim() || null,
  }
  if (!slot) {
    const { id: sectionId, academicYearId, classId } = section
    return createTimetableSlot({ instituteId, academicYearId, classId, sectionId, ...fields, status: 'inactive' })
  }
  const before: Record<string, unknown> = {
    ...slot,
    startsAt: toApiTime(slot.startsAt),
    endsAt: toApiTime(slot.endsAt),
  }
  const changes = Object.entries(fields).filter(([name, value]) => value !== before[name])
  return changes.length > 0 ? updateTimetableSlot(slot.id, Object.fromEntries(changes)) : null
}

async function createPair({ subjectId, teacherId }: Pair, instituteId: Uuid, section: TimetableSectionOption) {
  const { id: sectionId, academicYearId, classId } = section
  const pair = { instituteId, academicYearId, classId, sectionId, subjectId, teacherId, status: 'active' } as const
  try {
    // Not queued offline, because the period needs the id of the new pair.
    return (await createTimetableAssignment(pair, unqueuedApiClient())).id
  } catch (error) {
    // A colleague may have created the pair a moment ago.
    const assignments = await rowsOrEmpty(listTimetableAssignments({ instituteId, sectionId, status: 'active' }))
    const same = findPair(assignments, pair)
    if (!same) throw error
    return same.id
  }
}
