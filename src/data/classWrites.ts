import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import type { ActiveStatus, Uuid } from '../core/api/wireTypes.ts'
import type { ClassDto, SectionDto } from './classes.ts'

interface ClassCreateInput {
  instituteId: Uuid
  academicYearId: Uuid
  name: string
  code: string
  sortOrder: number
  status?: ActiveStatus
}

interface SectionCreateInput extends ClassCreateInput {
  classId: Uuid
  capacity: number | null
  room?: string | null
  classTeacherId?: Uuid | null
}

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
