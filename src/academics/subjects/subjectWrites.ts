import { getAdminApiClient } from '../../core/api/admin.ts'
import { changedFields } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { SubjectDto } from '../../data/subjects.ts'

type SubjectFields = Pick<
  SubjectDto,
  'name' | 'code' | 'category' | 'periodsPerWeek' | 'applicableClassCodes' | 'status'
>

interface SubjectCreateInput extends SubjectFields {
  instituteId: Uuid
  /** Who may teach it. Later, teachers are assigned to single sections. */
  teacherIds?: Uuid[]
}

const subjectPath = (subjectId: Uuid) => `/api/v1/subjects/${requireUuid(subjectId, 'subject_id')}`

const wireFields = (subject: Partial<SubjectFields>) => ({
  name: subject.name?.trim(),
  code: subject.code?.trim(),
  category: subject.category,
  periods_per_week: subject.periodsPerWeek,
  applicable_class_codes: subject.applicableClassCodes,
  status: subject.status,
})

export async function createSubject(input: SubjectCreateInput, client = getAdminApiClient()) {
  return client.post<SubjectDto>('/api/v1/subjects', {
    institute_id: requireUuid(input.instituteId, 'institute_id'),
    ...wireFields(input),
    teacher_ids: input.teacherIds,
  })
}

/** An absent field stays as it is. */
export async function updateSubject(subjectId: Uuid, changes: Partial<SubjectFields>, client = getAdminApiClient()) {
  return client.patch<SubjectDto>(subjectPath(subjectId), changedFields(wireFields(changes)))
}

export async function deleteSubject(subjectId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(subjectPath(subjectId))
}
