import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery, withRateLimitRetry } from '../../core/api/lists.ts'
import type { IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { formatShortDate } from '../../core/format/dates.ts'
import { textOrNull } from '../../core/format/textOrNull.ts'
import { wordLabel } from '../../core/format/words.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import {
  type AdminQuery,
  adminQueryHook,
  instituteEnabled,
  instituteQuery,
  recordQuery,
} from '../../core/query/useAdminQuery.ts'
import { currentDate } from '../../core/timing/clock.ts'
import { firstText, textsOf } from '../freeText.ts'
import { type AdminListResult, type AdminLoadResult, loadMappedList, requireList } from '../loading.ts'
import { loadRecord, ownRecord } from '../recordLoading.ts'

export type AdmissionStatus =
  | 'draft'
  | 'submitted'
  | 'review'
  | 'verification'
  | 'parent_confirmation'
  | 'waitlisted'
  | 'approved'
  | 'rejected'
  | 'withdrawn'

type Texts<Name extends string> = Partial<Record<Name, string>>

/** What the applicant typed into the portal. */
export interface AdmissionPayload
  extends Texts<'grade' | 'className' | 'class' | 'programLabel' | 'programName' | 'academicYear'> {
  student?: Texts<'name' | 'gender' | 'dateOfBirth' | 'nationality' | 'bloodGroup'>
  parent?: Texts<'fatherName' | 'motherName' | 'guardianName' | 'mobile' | 'email' | 'occupation'>
  address?: Texts<'address' | 'city' | 'state' | 'country' | 'postalCode'>
  academic?: Texts<'currentSchool' | 'currentGrade' | 'previousResults' | 'performance'>
}

export interface AdmissionApplicationDto {
  id: Uuid
  instituteId: Uuid
  programId: Uuid | null
  status: AdmissionStatus
  studentDisplayName: string | null
  submittedAt: IsoTime | null
  createdAt: IsoTime
  /** Set once the applicant has become a student. */
  convertedStudentId: Uuid | null
  decisionNote: string | null
  payload: AdmissionPayload
}

export interface AdmissionDocumentDto {
  id: Uuid
  /** "birth_certificate"; "student_photo" is an image, all others are PDFs. */
  docType: string
  label: string | null
  fileName: string | null
  status: 'not_uploaded' | 'uploaded' | 'under_review' | 'verified' | 'rejected' | 'resubmission_required'
  note: string | null
  updatedAt: IsoTime
}

export interface AdmissionListItem {
  id: Uuid
  instituteId: Uuid
  name: string
  grade: string
  /** The status, with a draft shown as submitted. */
  stage: AdmissionStatus
  status: AdmissionStatus
  convertedStudentId: Uuid | null
  applied: string
}

export interface AdmissionDocumentItem extends Pick<AdmissionDocumentDto, 'id' | 'status' | 'note'> {
  label: string
  /** "" while nothing was uploaded. */
  fileName: string
}

export type AdmissionDetailItem = ReturnType<typeof admissionApplicationDtoToDetailItem>

async function listAdmissionApplications({ instituteId }: { instituteId: Uuid }, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<AdmissionApplicationDto[]>(withQuery('/api/v1/admissions/applications', { institute_id }))
}

export const applicationPath = (applicationId: Uuid) =>
  `/api/v1/admissions/applications/${requireUuid(applicationId, 'application_id')}`

export async function getAdmissionApplication(applicationId: Uuid, client = getAdminApiClient()) {
  return client.get<AdmissionApplicationDto>(applicationPath(applicationId))
}

async function listAdmissionApplicationDocuments(applicationId: Uuid, client = getAdminApiClient()) {
  return client.get<AdmissionDocumentDto[]>(`${applicationPath(applicationId)}/documents`)
}

export async function getAdmissionDocumentSignedUrl(documentId: Uuid, client = getAdminApiClient()) {
  const id = requireUuid(documentId, 'document_id')
  return client.get<{ signedUrl: string }>(`/api/v1/admissions/documents/${id}/signed-url`)
}

const admissionGradeFromPayload = (payload: unknown): string =>
  firstText(payload, 'grade', 'className', 'class', 'programLabel') || '—'

/** "2/3" when two of three documents are verified. */
export const admissionDocumentCountLabel = (documents: Pick<AdmissionDocumentDto, 'status'>[]): string =>
  `${documents.filter(({ status }) => status === 'verified').length}/${documents.length}`

export function admissionApplicationDtoToListItem(application: AdmissionApplicationDto): AdmissionListItem {
  const { id, instituteId, status, convertedStudentId, submittedAt, createdAt, payload } = application
  return {
    id,
    instituteId,
    name: application.studentDisplayName?.trim() || 'Applicant',
    grade: admissionGradeFromPayload(payload),
    stage: status === 'draft' ? 'submitted' : status,
    status,
    convertedStudentId: convertedStudentId ?? null,
    applied: formatShortDate(submittedAt ?? createdAt),
  }
}

function admissionApplicationDtosToListItems(applications: AdmissionApplicationDto[]): AdmissionListItem[] {
  return requireList(applications, 'Admissions').map(admissionApplicationDtoToListItem)
}

const admissionDocumentDtoToItem = (document: AdmissionDocumentDto): AdmissionDocumentItem => ({
  id: document.id,
  label: document.label?.trim() || wordLabel(document.docType),
  fileName: document.fileName?.trim() ?? '',
  status: document.status,
  note: textOrNull(document.note),
})

/** "2026–27" from April to March: the academic year assumed when an application names none. */
export function usualAcademicYear(today = currentDate()): string {
  const first = today.getMonth() < 3 ? today.getFullYear() - 1 : today.getFullYear()
  return `${first}–${String(first + 1).slice(2)}`
}

export function admissionApplicationDtoToDetailItem(application: AdmissionApplicationDto) {
  const { payload, decisionNote } = application
  const student = textsOf(payload, 'student', 'name', 'gender', 'dateOfBirth', 'nationality', 'bloodGroup')
  return {
    ...admissionApplicationDtoToListItem(application),
    programId: application.programId,
    programName: firstText(payload, 'programName', 'programLabel'),
    academicYear: firstText(payload, 'academicYear') || usualAcademicYear(),
    student: { ...student, name: student.name || application.studentDisplayName?.trim() || 'Applicant' },
    parent: textsOf(payload, 'parent', 'fatherName', 'motherName', 'guardianName', 'mobile', 'email', 'occupation'),
    address: Object.values(textsOf(payload, 'address', 'address', 'city', 'state', 'postalCode', 'country'))
      .filter(Boolean)
      .join(', '),
    academic: textsOf(payload, 'academic', 'currentSchool', 'currentGrade', 'previousResults', 'performance'),
    decisionNote: textOrNull(decisionNote),
  }
}

export async function loadAdmissionApplications(instituteId: Uuid | null): Promise<AdminListResult<AdmissionListItem>> {
  return loadMappedList(
    instituteId,
    (id) => listAdmissionApplications({ instituteId: id }),
    admissionApplicationDtosToListItems,
    'Failed to load admissions applications',
  )
}

type AdmissionResult = AdminLoadResult<{ application: AdmissionDetailItem }, { application: null }>

export async function loadAdmissionApplication(
  applicationId: Uuid | null,
  activeInstituteId: Uuid | null,
): Promise<AdmissionResult> {
  return loadRecord('Application', applicationId, { application: null }, async (id) => ({
    application: admissionApplicationDtoToDetailItem(ownRecord(await getAdmissionApplication(id), activeInstituteId)),
  }))
}

export async function loadAdmissionDocuments(
  applicationId: Uuid | null,
): Promise<AdminListResult<AdmissionDocumentItem>> {
  const load = async (id: Uuid) => {
    const documents = requireList(await listAdmissionApplicationDocuments(id), 'Admission documents')
    return { items: documents.map(admissionDocumentDtoToItem) }
  }
  return loadRecord('Application', applicationId, { items: [] }, load, { failure: 'Failed to load documents' })
}

const DOCUMENTS_AT_ONCE = 20

/**
 * Maps application ids to the number of verified documents: "2/3". Only loaded for a search, because it takes one
 * request per application.
 */
async function loadDocumentCounts(applicationIds: Uuid[]): Promise<Record<Uuid, string>> {
  const counts: Record<Uuid, string> = {}
  const waiting = [...applicationIds]
  async function countNext() {
    for (let id = waiting.pop(); id; id = waiting.pop()) {
      const applicationId = id
      const documents = await withRateLimitRetry(() => listAdmissionApplicationDocuments(applicationId))
      counts[applicationId] = admissionDocumentCountLabel(documents)
    }
  }
  await Promise.all(Array.from({ length: DOCUMENTS_AT_ONCE }, countNext))
  return counts
}

const IN_PROGRESS = ['submitted', 'review', 'verification', 'parent_confirmation', 'waitlisted']

type Progress = Pick<AdmissionApplicationDto, 'status' | 'convertedStudentId'>

/** Whether the applicant is approved, but not yet a student. */
export const waitsForConversion = ({ status, convertedStudentId }: Progress) =>
  status === 'approved' && !convertedStudentId

export function countAdmissions(applications: Progress[]) {
  const toConvert = applications.filter(waitsForConversion).length
  const inProgress = applications.filter(({ status }) => IN_PROGRESS.includes(status)).length
  return { toConvert, active: inProgress + toConvert }
}

export const admissionsQuery = instituteQuery(adminQueryKeys.admissions, loadAdmissionApplications)
export const admissionQuery = recordQuery(adminQueryKeys.admission, loadAdmissionApplication)
export const admissionDocumentsQuery = recordQuery(adminQueryKeys.admissionDocuments, loadAdmissionDocuments)

export function documentCountsQuery(
  instituteId: Uuid | null,
  applications: Pick<AdmissionListItem, 'id'>[] = [],
  enabled = true,
): AdminQuery<Record<Uuid, string>> {
  // The query key contains the ids, so that the counts are loaded again when a new application arrives.
  const ids = applications.map(({ id }) => id)
  return {
    queryKey: adminQueryKeys.admissions(instituteId, 'document-counts', ids),
    queryFn: () => loadDocumentCounts(ids),
    enabled: instituteEnabled(instituteId, enabled && ids.length > 0),
  }
}

export const useAdmissionsListQuery = adminQueryHook(admissionsQuery)
export const useDocumentCounts = adminQueryHook(documentCountsQuery)
export const useAdmissionQuery = adminQueryHook(admissionQuery)
export const useAdmissionDocumentsQuery = adminQueryHook(admissionDocumentsQuery)
