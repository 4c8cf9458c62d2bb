import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { IsoTime, Uuid } from '../core/api/wireTypes.ts'
import { adminQueryKeys } from '../core/query/keys.ts'
import { adminQueryHook, instituteQuery, recordQuery } from '../core/query/useAdminQuery.ts'
import { type AdminListResult, type AdminLoadResult, loadMappedList, requireList } from './loading.ts'
import { loadRecord } from './recordLoading.ts'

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
  /** Class codes. */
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

export async function getSubject(subjectId: Uuid, client = getAdminApiClient()) {
  return client.get<SubjectDto>(`/api/v1/subjects/${requireUuid(subjectId, 'subject_id')}`)
}

/** A field that is no list counts as an empty one. */
const cleanClassCodes = (codes: unknown) =>
  Array.isArray(codes) ? codes.map((code) => String(code).trim()).filter(Boolean) : []

export function subjectDtoToListItem(subject: SubjectDto): SubjectListItem {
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

export function subjectDtoToDetailItem(subject: SubjectDto): SubjectDetailItem {
  return { ...subjectDtoToListItem(subject), instituteId: subject.instituteId, updatedAt: subject.updatedAt }
}

export function subjectDtosToListItems(subjects: SubjectDto[]): SubjectListItem[] {
  return requireList(subjects, 'Subjects').map(subjectDtoToListItem)
}

/** "G10, G9, Nursery" */
export function formatSubjectGrades(grades: string[], keepFull = false): string {
  const labels = keepFull ? grades : grades.map((grade) => grade.replace(/^grade\s*/i, 'G'))
  return labels.join(', ') || '—'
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

export async function loadSubjectDetail(subjectId: Uuid | null): Promise<SubjectResult> {
  return loadRecord('Subject', subjectId, { subject: null }, async (id) => ({
    subject: subjectDtoToDetailItem(await getSubject(id)),
  }))
}

/** The plain records, for choices of subject. */
export const subjectCatalogueQuery = instituteQuery(adminQueryKeys.catalogSubjects, (id) =>
  listSubjects({ instituteId: id ?? '' }),
)

export const subjectsQuery = instituteQuery(adminQueryKeys.subjects, loadSubjectsList)
export const subjectQuery = recordQuery(adminQueryKeys.subject, loadSubjectDetail)

export const useCatalogSubjectsQuery = adminQueryHook(subjectCatalogueQuery)
export const useSubjectsListQuery = adminQueryHook(subjectsQuery)
export const useSubjectDetailQuery = adminQueryHook(subjectQuery)
