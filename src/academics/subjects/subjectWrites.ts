import { getAdminApiClient } from '../../core/api/admin.ts'
import { changedFields, given, toWire } from '../../core/api/changes.ts'
import { withChoicesOfOthers } from '../../core/api/choices.ts'
import { requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { SubjectDto } from '../../data/academics/subjects.ts'

type SubjectFields = Pick<
  SubjectDto,
  'name' | 'code' | 'category' | 'periodsPerWeek' | 'applicableClassCodes' | 'status'
>

interface SubjectCreateInput extends SubjectFields {
  instituteId: Uuid
  /** Teachers who may teach the subject. Assignments to single sections are made later. */
  teacherIds?: Uuid[]
}

const subjectPath = (subjectId: Uuid) => `/api/v1/subjects/${requireUuid(subjectId, 'subject_id')}`

const subjectBody = <Fields extends Partial<SubjectFields>>(subject: Fields) =>
  toWire({ ...subject, name: subject.name?.trim(), code: subject.code?.trim() })

export async function createSubject(input: SubjectCreateInput, client = getAdminApiClient()) {
  const instituteId = requireUuid(input.instituteId, 'institute_id')
  const recognise = { like: { code: input.code, name: input.name }, isUnique: true, checkExistingFirst: true }
  return client.post<SubjectDto>('/api/v1/subjects', subjectBody({ ...input, instituteId }), { recognise })
}

/** An absent field stays as it is. `previous`: the classes as they were before editing. */
export async function updateSubject(
  subjectId: Uuid,
  { previous, ...changes }: Partial<SubjectFields> & { previous?: Pick<SubjectFields, 'applicableClassCodes'> },
  client = getAdminApiClient(),
) {
  const body = changedFields({ ...subjectBody(changes), previous: given(previous, toWire) })
  return client.patch<SubjectDto>(subjectPath(subjectId), body, { complete: previous && { withChoicesOfOthers } })
}

export async function deleteSubject(subjectId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(subjectPath(subjectId))
}
