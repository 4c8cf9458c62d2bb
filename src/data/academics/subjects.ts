import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery, recordQuery } from '../../core/query/useAdminQuery.ts'
import { groupBy } from '../byId.ts'
import { nameOrCode } from '../entityLabel.ts'
import { type AdminListResult, type AdminLoadResult, loadMappedList, requireList } from '../loading.ts'
import { loadRecord, ownRecord } from '../recordLoading.ts'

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

export interface SubjectListItem {
  id: Uuid
  name: string
  code: string
  category: string
  periodsPerWeek: number
  /** Codes of the classes to which the subject applies. */
  grades: string[]
  assignedTeacherIds: Uuid[]
  status: SubjectDto['status']
}

export interface SubjectDetailItem extends SubjectListItem {
  instituteId: Uuid
  updatedAt: IsoTime
}

export async function listSubjects({ instituteId }: { instituteId: Uuid }, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<SubjectDto[]>(withQuery('/api/v1/subjects', { institute_id }))
}

async function getSubject(subjectId: Uuid, client = getAdminApiClient()) {
  return client.get<SubjectDto>(`/api/v1/subjects/${requireUuid(subjectId, 'subject_id')}`)
}

/** Returns an empty list if the service sends something other than a list. */
const cleanClassCodes = (codes: unknown) =>
  Array.isArray(codes) ? codes.map((code) => String(code).trim()).filter(Boolean) : []

function subjectDtoToListItem(subject: SubjectDto): SubjectListItem {
  return {
    id: subject.id,
    name: subject.name?.trim() || 'Subject',
    code: subject.code?.trim() || '—',
    category: subject.category?.trim() || 'Other',
    periodsPerWeek: subject.periodsPerWeek ?? 0,
    grades: cleanClassCodes(subject.applicableClassCodes),
    assignedTeacherIds: [],
    status: subject.status ?? 'active',
  }
}

function subjectDtoToDetailItem(subject: SubjectDto): SubjectDetailItem {
  return { ...subjectDtoToListItem(subject), instituteId: subject.instituteId, updatedAt: subject.updatedAt }
}

export function subjectDtosToListItems(subjects: SubjectDto[]): SubjectListItem[] {
  return requireList(subjects, 'Subjects').map(subjectDtoToListItem)
}

/** Subject names by id. Subjects that share a name also show their code: "Mathematics (MTH 101)". */
export function subjectNames(subjects: readonly SubjectDto[]): ReadonlyMap<Uuid, string> {
  const sameName = groupBy(subjects, nameOrCode)
  const nameOf = (subject: SubjectDto) => {
    const name = nameOrCode(subject)
    return sameName.get(name)!.length > 1 && subject.code ? `${name} (${subject.code})` : name || subject.id
  }
  return new Map(subjects.map((subject) => [subject.id, nameOf(subject)]))
}

type SubjectResult = AdminLoadResult<{ subject: SubjectDetailItem }, { subject: null }>

export async function loadSubjectsList(instituteId: Uuid | null): Promise<AdminListResult<SubjectListItem>> {
  return loadMappedList(
    instituteId,
    (id) => listSubjects({ instituteId: id }),
    subjectDtosToListItems,
    'Failed to load subjects',
  )
}

export async function loadSubjectDetail(
  subjectId: Uuid | null,
  activeInstituteId: Uuid | null = null,
): Promise<SubjectResult> {
  return loadRecord('Subject', subjectId, { subject: null }, async (id) => ({
    subject: subjectDtoToDetailItem(ownRecord(await getSubject(id), activeInstituteId)),
  }))
}

/** The subjects as the service returns them, for select fields. */
export const subjectCatalogueQuery = instituteQuery(adminQueryKeys.catalogSubjects, (id) =>
  listSubjects({ instituteId: id ?? '' }),
)

export const subjectsQuery = instituteQuery(adminQueryKeys.subjects, loadSubjectsList)
export const subjectQuery = recordQuery(adminQueryKeys.subject, loadSubjectDetail)

export const useCatalogSubjectsQuery = adminQueryHook(subjectCatalogueQuery)
export const useSubjectsListQuery = adminQueryHook(subjectsQuery)
export const useSubjectDetailQuery = adminQueryHook(subjectQuery)
