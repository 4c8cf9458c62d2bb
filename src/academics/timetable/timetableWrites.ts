import { getAdminApiClient } from '../../core/api/admin.ts'
import { changedFields, toWire } from '../../core/api/changes.ts'
import { isUuid, requireUuid, requireUuids } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { TimetableAssignmentDto } from '../../data/academics/teacherAssignments.ts'
import type { TimetableSlotDto } from '../../data/academics/timetable.ts'

type SlotCreateInput = Omit<TimetableSlotDto, 'id'>
type SlotChanges = Partial<Omit<SlotCreateInput, 'instituteId'>>

const slotPath = (slotId: Uuid) => `/api/v1/timetable/${requireUuid(slotId, 'slot_id')}`

export async function createTimetableSlot(slot: SlotCreateInput, client = getAdminApiClient()) {
  const { instituteId, academicYearId, classId, sectionId, teacherAssignmentId } = slot
  const place = requireUuids({ instituteId, academicYearId, classId, sectionId, teacherAssignmentId })
  const { dayOfWeek, periodIndex } = slot
  const like = { sectionId, dayOfWeek, periodIndex, teacherAssignmentId }
  const list = withQuery('/api/v1/timetable', toWire({ instituteId, academicYearId, sectionId }))
  const recognise = { in: list, like, isUnique: true, checkExistingFirst: true }
  return client.post<TimetableSlotDto>('/api/v1/timetable', toWire({ ...slot, ...place }), { recognise })
}

/** An absent field stays as it is. */
export async function updateTimetableSlot(slotId: Uuid, changes: SlotChanges, client = getAdminApiClient()) {
  return client.patch<TimetableSlotDto>(slotPath(slotId), changedFields(toWire(changes)))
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
  const body = toWire({ instituteId: instituteId.trim(), sectionId: sectionId.trim() })
  const record = `timetable-publication ${sectionId}`
  return client.post<{ activatedCount: number }>('/api/v1/timetable/publish-section', body, { record })
}

/** Assigns the teacher to the subject in a section. */
export async function createTimetableAssignment(
  { status, ...ids }: Omit<TimetableAssignmentDto, 'id'>,
  client = getAdminApiClient(),
) {
  const body = toWire({ ...requireUuids(ids), status })
  const { academicYearId, sectionId, subjectId, teacherId } = ids
  const recognise = { like: { academicYearId, sectionId, subjectId, teacherId, status }, isUnique: true }
  return client.post<TimetableAssignmentDto>('/api/v1/timetable/assignments', body, { recognise })
}
