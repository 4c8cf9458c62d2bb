import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { IsoTime, Uuid } from '../core/api/wireTypes.ts'

export interface SubjectDto {
  id: Uuid
  instituteId: Uuid
  name: string
  code: string
  /** "Core", "Sciences", "Languages" … */
  category: string
  periodsPerWeek: number
  applicableClassCodes: string[]
  status: 'active' | 'draft'
  updatedAt: IsoTime
}

export async function listSubjects({ instituteId }: { instituteId: Uuid }, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<SubjectDto[]>(withQuery('/api/v1/subjects', { institute_id }))
}

export async function getSubject(subjectId: Uuid, client = getAdminApiClient()) {
  return client.get<SubjectDto>(`/api/v1/subjects/${requireUuid(subjectId, 'subject_id')}`)
}
