/*
 * Creates, updates and deletes classes and sections through the admin API. Ids pass through
 * `requireUuid` or `requireUuids` before a request is made, and names and codes are trimmed before
 * `toWire` prepares the body. Creates also hand the client a `recognise` description of the new
 * record, while updates send what `changedFields` leaves of the given fields.
 */
import { getAdminApiClient } from '../../core/api/admin.ts'
import { changedFields, toWire } from '../../core/api/changes.ts'
import type { CreateMemory } from '../../core/api/create.ts'
import { requireUuid, requireUuids } from '../../core/api/ids.ts'
import type { ActiveStatus, Uuid } from '../../core/api/wireTypes.ts'
import type { ClassDto, SectionDto } from './classes.ts'

interface ClassFields {
  name: string
  code: string
  sortOrder: number
  status?: ActiveStatus
}

interface SectionFields extends ClassFields {
  capacity: number | null
  room?: string | null
  classTeacherId?: Uuid | null
}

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

/**
 * A field missing from a partial update comes out as a key holding undefined, not as an absent
 * key, which is why the updates run `changedFields` on the result. A name of blanks becomes an
 * empty string, not undefined.
 */
const trimmed = <Fields extends Partial<ClassFields>>(fields: Fields) => ({
  ...fields,
  name: fields.name?.trim(),
  code: fields.code?.trim(),
})

export async function createClass(input: ClassCreateInput, client = getAdminApiClient()) {
  const { instituteId, academicYearId } = input
  const place = requireUuids({ instituteId, academicYearId })
  const recognise = { like: { academicYearId, code: input.code, name: input.name }, isUnique: true }
  return client.post<ClassDto>('/api/v1/classes', toWire({ ...trimmed(input), ...place }), { recognise })
}

export async function createSection(
  input: SectionCreateInput,
  client = getAdminApiClient(),
  { memory }: { memory?: CreateMemory } = {},
) {
  const { instituteId, academicYearId, classId } = input
  const place = requireUuids({ instituteId, academicYearId, classId })
  // The order of the spreads matters. The null comes first, so a teacher in the input replaces it,
  // and `place` comes last, so the ids returned by `requireUuids` replace those of the input.
  const body = toWire({ classTeacherId: null, ...trimmed(input), ...place })
  // The scope is the class here, not the year as in `createClass`, because names such as "A" recur
  // in many classes of one year.
  const recognise = { like: { classId, code: input.code, name: input.name }, isUnique: true }
  return client.post<SectionDto>('/api/v1/sections', body, { recognise, memory })
}

/** Fields missing from `changes` stay unchanged. The same applies to `updateSection`. */
export async function updateClass(classId: Uuid, changes: Partial<ClassFields>, client = getAdminApiClient()) {
  const path = `/api/v1/classes/${requireUuid(classId, 'class_id')}`
  return client.patch<ClassDto>(path, changedFields(toWire(trimmed(changes))))
}

export async function updateSection(sectionId: Uuid, changes: Partial<SectionFields>, client = getAdminApiClient()) {
  return client.patch<SectionDto>(sectionPath(sectionId), changedFields(toWire(trimmed(changes))))
}

/** The service refuses to delete a section in which students are enrolled. */
export async function deleteSection(sectionId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(sectionPath(sectionId))
}
