import { getAdminApiClient } from '../../core/api/admin.ts'
import { changedFields } from '../../core/api/changes.ts'
import { isUuid, requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { TimetableAssignmentDto } from '../../data/teacherAssignments.ts'
import type { TimetableSlotDto } from '../../data/timetable.ts'

type SlotCreateInput = Omit<TimetableSlotDto, 'id'>
type SlotChanges = Partial<Omit<SlotCreateInput, 'instituteId'>>

const slotPath = (slotId: Uuid) => `/api/v1/timetable/${requireUuid(slotId, 'slot_id')}`

export async function createTimetableSlot(input: SlotCreateInput, client = getAdminApiClient()) {
  return client.post<TimetableSlotDto>('/api/v1/timetable', {
    institute_id: requireUuid(input.instituteId, 'institute_id'),
    academic_year_id: requireUuid(input.academicYearId, 'academic_year_id'),
    class_id: requireUuid(input.classId, 'class_id'),
    section_id: requireUuid(input.sectionId, 'section_id'),
    teacher_assignment_id: requireUuid(input.teacherAssignmentId, 'teacher_assignment_id'),
    day_of_week: input.dayOfWeek,
    period_index: input.periodIndex,
    starts_at: input.startsAt,
    ends_at: input.endsAt,
    room: input.room,
    status: input.status,
  })
}

/** An absent field stays as it is. */
export async function updateTimetableSlot(slotId: Uuid, changes: SlotChanges, client = getAdminApiClient()) {
  const path = slotPath(slotId)
  const body = changedFields({
    academic_year_id: changes.academicYearId?.trim(),
    class_id: changes.classId?.trim(),
    section_id: changes.sectionId?.trim(),
    teacher_assignment_id: changes.teacherAssignmentId?.trim(),
    day_of_week: changes.dayOfWeek,
    period_index: changes.periodIndex,
    starts_at: changes.startsAt,
    ends_at: changes.endsAt,
    room: changes.room,
    status: changes.status,
  })
  return client.patch<TimetableSlotDto>(path, body)
}

export async function deleteTimetableSlot(slotId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(slotPath(slotId))
}

/** Makes all drafts of the section visible to students, parents and teachers. */
export async function publishTimetableSection(
  { instituteId, sectionId }: { instituteId: Uuid; sectionId: Uuid },
  client = getAdminApiClient(),
) {
  if (!isUuid(instituteId) || !isUuid(sectionId)) throw new Error('institute_id and section_id must be valid UUIDs')
  const body = { institute_id: instituteId.trim(), section_id: sectionId.trim() }
  return client.post<{ activatedCount: number }>('/api/v1/timetable/publish-section', body)
}

/** From now on the teacher teaches the subject in the section. */
export async function createTimetableAssignment(
  input: Omit<TimetableAssignmentDto, 'id'>,
  client = getAdminApiClient(),
) {
  return client.post<TimetableAssignmentDto>('/api/v1/timetable/assignments', {
    institute_id: requireUuid(input.instituteId, 'institute_id'),
    academic_year_id: requireUuid(input.academicYearId, 'academic_year_id'),
    class_id: requireUuid(input.classId, 'class_id'),
    section_id: requireUuid(input.sectionId, 'section_id'),
    subject_id: requireUuid(input.subjectId, 'subject_id'),
    teacher_id: requireUuid(input.teacherId, 'teacher_id'),
    status: input.status,
  })
}
