/*
 * Creates and changes classes and sections, and deletes sections, through the admin API client.
 * Ids pass through `requireUuid` while the path or body is built, so before the request, and the
 * camelCase input becomes a snake_case body. Creates post a fixed set of keys, while updates send
 * a body that went through `changedFields`. A caller can hand in its own client as the last
 * argument.
 */
import { getAdminApiClient } from '../core/api/admin.ts'
import { changedFields } from '../core/api/changes.ts'
import { requireUuid } from '../core/api/ids.ts'
import type { ActiveStatus, Uuid } from '../core/api/wireTypes.ts'
import type { ClassDto, SectionDto } from './classes.ts'

interface ClassFields {
  name: string
  code: string
  sortOrder: number
  status?: ActiveStatus
}

interface SectionFields extends ClassFields {
  /**
   * Null is a valid value, but a create must state it, because the key is not optional.
   */
  capacity: number | null
  room?: string | null
  classTeacherId?: Uuid | null
}

/**
 * The owning ids stand here and not in `ClassFields`, so the type of an update has no field that
 * moves a class to another institute or year.
 */
interface ClassCreateInput extends ClassFields {
  instituteId: Uuid
  academicYearId: Uuid
}

interface SectionCreateInput extends SectionFields {
  instituteId: Uuid
  academicYearId: Uuid
  classId: Uuid
}

const sectionPath = (sectionId: Uuid) => `/api/v1/sections/${requireUuid(sectionId, 'section_id')}`

export async function createClass(input: ClassCreateInput, client = getAdminApiClient()) {
  return client.post<ClassDto>('/api/v1/classes', {
    institute_id: requireUuid(input.instituteId, 'institute_id'),
    academic_year_id: requireUuid(input.academicYearId, 'academic_year_id'),
    name: input.name.trim(),
    code: input.code.trim(),
    sort_order: input.sortOrder,
    status: input.status,
  })
}

export async function createSection(input: SectionCreateInput, client = getAdminApiClient()) {
  // A teacher left out is sent as null, whereas `room` and `status` are handed on unchanged, even
  // when undefined.
  return client.post<SectionDto>('/api/v1/sections', {
    institute_id: requireUuid(input.instituteId, 'institute_id'),
    academic_year_id: requireUuid(input.academicYearId, 'academic_year_id'),
    class_id: requireUuid(input.classId, 'class_id'),
    name: input.name.trim(),
    code: input.code.trim(),
    capacity: input.capacity,
    room: input.room,
    sort_order: input.sortOrder,
    status: input.status,
    class_teacher_id: input.classTeacherId ?? null,
  })
}

/** Here and below, an absent field stays as it is. */
export async function updateClass(classId: Uuid, changes: Partial<ClassFields>, client = getAdminApiClient()) {
  const path = `/api/v1/classes/${requireUuid(classId, 'class_id')}`
  // `?.trim()` leaves an absent name undefined, but turns a name of blanks into an empty string,
  // which is not absent.
  const body = changedFields({
    name: changes.name?.trim(),
    code: changes.code?.trim(),
    sort_order: changes.sortOrder,
    status: changes.status,
  })
  return client.patch<ClassDto>(path, body)
}

export async function updateSection(sectionId: Uuid, changes: Partial<SectionFields>, client = getAdminApiClient()) {
  const path = sectionPath(sectionId)
  // Unlike in `createSection`, a missing teacher stays undefined here. A `?? null` would make
  // every update without a teacher look like a request to remove them.
  const body = changedFields({
    name: changes.name?.trim(),
    code: changes.code?.trim(),
    capacity: changes.capacity,
    room: changes.room,
    sort_order: changes.sortOrder,
    status: changes.status,
    class_teacher_id: changes.classTeacherId,
  })
  return client.patch<SectionDto>(path, body)
}

/** Refused while students are enrolled in it. */
export async function deleteSection(sectionId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(sectionPath(sectionId))
}
