import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { IsoTime, Uuid } from '../core/api/wireTypes.ts'
import { formatShortDate } from '../core/format/dates.ts'
import { adminQueryKeys } from '../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../core/query/useAdminQuery.ts'
import { firstText, textsOf } from './freeText.ts'
import { type AdminListResult, type AdminLoadResult, loadForInstitute, loadMappedList, requireList } from './loading.ts'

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
  name: string
  grade: string
  /** The status, with a draft shown as submitted. */
  stage: AdmissionStatus
  status: AdmissionStatus
  convertedStudentId: Uuid | null
  applied: string
  /** "2/3" documents are verified. */
  docs: string
  instituteId: Uuid
}

export interface AdmissionDocumentItem {
  id: Uuid
  type: string
  label: string
  fileName: string
  kind: 'image' | 'pdf'
  status: AdmissionDocumentDto['status']
  /** "2026-06-05" */
  uploadedAt: string
  note?: string
  applicantName: string
  applicationId: Uuid
}

export type AdmissionDetailItem = ReturnType<typeof admissionApplicationDtoToDetailItem>

export async function listAdmissionApplications({ instituteId }: { instituteId: Uuid }, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<AdmissionApplicationDto[]>(withQuery('/api/v1/admissions/applications', { institute_id }))
}

const applicationPath = (applicationId: Uuid) =>
  `/api/v1/admissions/applications/${requireUuid(applicationId, 'application_id')}`

export async function getAdmissionApplication(applicationId: Uuid, client = getAdminApiClient()) {
  return client.get<AdmissionApplicationDto>(applicationPath(applicationId))
}

export async function listAdmissionApplicationDocuments(applicationId: Uuid, client = getAdminApiClient()) {
  return client.get<AdmissionDocumentDto[]>(`${applicationPath(applicationId)}/documents`)
}

export async function getAdmissionDocumentSignedUrl(documentId: Uuid, client = getAdminApiClient()) {
  const id = requireUuid(documentId, 'document_id')
  return client.get<{ signedUrl: string }>(`/api/v1/admissions/documents/${id}/signed-url`)
}

export const admissionGradeFromPayload = (payload: unknown): string =>
  firstText(payload, 'grade', 'className', 'class', 'programLabel') || '—'

export const admissionDocumentCountLabel = (documents: AdmissionDocumentDto[]): string =>
  `${documents.filter(({ status }) => status === 'verified').length}/${documents.length}`

export function admissionApplicationDtoToListItem(
  application: AdmissionApplicationDto,
  docs = '—/—',
): AdmissionListItem {
  const { id, instituteId, status, convertedStudentId, submittedAt, createdAt, payload } = application
  return {
    id,
    name: application.studentDisplayName?.trim() || 'Applicant',
    grade: admissionGradeFromPayload(payload),
    stage: status === 'draft' ? 'submitted' : status,
    status,
    convertedStudentId: convertedStudentId ?? null,
    applied: formatShortDate(submittedAt ?? createdAt),
    docs,
    instituteId,
  }
}

export function admissionApplicationDtosToListItems(
  applications: AdmissionApplicationDto[],
  documentCounts: ReadonlyMap<Uuid, string>,
): AdmissionListItem[] {
  return requireList(applications, 'Admissions').map((application) =>
    admissionApplicationDtoToListItem(application, documentCounts.get(application.id)),
  )
}

export function admissionDocumentDtoToItem(
  document: AdmissionDocumentDto,
  { applicationId, applicantName }: Pick<AdmissionDocumentItem, 'applicationId' | 'applicantName'>,
): AdmissionDocumentItem {
  const { id, docType, label, fileName, status, updatedAt, note } = document
  return {
    id,
    type: docType,
    label: label?.trim() || docType.replaceAll('_', ' '),
    fileName: fileName?.trim() || '—',
    kind: docType === 'student_photo' ? 'image' : 'pdf',
    status,
    uploadedAt: updatedAt.slice(0, 10),
    note: note ?? undefined,
    applicantName,
    applicationId,
  }
}

/** Families apply for this year when they do not say another one. */
const USUAL_ACADEMIC_YEAR = '2026–27'

export function admissionApplicationDtoToDetailItem(
  application: AdmissionApplicationDto,
  documents: AdmissionDocumentDto[] = [],
  programName?: string,
) {
  const { id: applicationId, payload, submittedAt, createdAt, decisionNote } = application
  const student = textsOf(payload, 'student', 'name', 'gender', 'dateOfBirth', 'nationality', 'bloodGroup')
  const applicantName = student.name || application.studentDisplayName?.trim() || 'Applicant'
  return {
    id: applicationId,
    programName: programName || firstText(payload, 'programName', 'programLabel') || '—',
    academicYear: firstText(payload, 'academicYear') || USUAL_ACADEMIC_YEAR,
    grade: admissionGradeFromPayload(payload),
    student: { ...student, name: applicantName },
    parent: textsOf(payload, 'parent', 'fatherName', 'motherName', 'guardianName', 'mobile', 'email', 'occupation'),
    address: textsOf(payload, 'address', 'address', 'city', 'state', 'country', 'postalCode'),
    academic: textsOf(payload, 'academic', 'currentSchool', 'currentGrade', 'previousResults', 'performance'),
    documents: documents.map((document) => admissionDocumentDtoToItem(document, { applicationId, applicantName })),
    timeline: [
      submittedAt
        ? { label: 'Application submitted', at: submittedAt }
        : { label: 'Application created', at: createdAt },
    ],
    adminNotes: decisionNote ? [decisionNote] : undefined,
  }
}

/** The counts of documents by application. One that cannot be read is left out. */
async function readDocumentCounts(applications: AdmissionApplicationDto[]): Promise<Map<Uuid, string>> {
  const counts = new Map<Uuid, string>()
  const read = async ({ id }: AdmissionApplicationDto) => {
    counts.set(id, admissionDocumentCountLabel(await listAdmissionApplicationDocuments(id)))
  }
  await Promise.allSettled(applications.map(read))
  return counts
}

export async function loadAdmissionApplications(instituteId: Uuid | null): Promise<AdminListResult<AdmissionListItem>> {
  return loadMappedList(
    instituteId,
    async (id) => {
      const applications = requireList(await listAdmissionApplications({ instituteId: id }), 'Admissions')
      return { applications, documentCounts: await readDocumentCounts(applications) }
    },
    ({ applications, documentCounts }) => admissionApplicationDtosToListItems(applications, documentCounts),
    'Failed to load admissions applications',
  )
}

const IN_PROGRESS = ['submitted', 'review', 'verification', 'parent_confirmation', 'waitlisted']

export function countAdmissions(applications: Pick<AdmissionApplicationDto, 'status' | 'convertedStudentId'>[]) {
  const toConvert = applications.filter((each) => each.status === 'approved' && !each.convertedStudentId).length
  const inProgress = applications.filter(({ status }) => IN_PROGRESS.includes(status)).length
  return { toConvert, active: inProgress + toConvert }
}

type AdmissionCountsResult = AdminLoadResult<ReturnType<typeof countAdmissions>>

/** For screens that show nothing but the numbers: the list also asks for the documents of each application. */
export async function loadAdmissionCounts(instituteId: Uuid | null): Promise<AdmissionCountsResult> {
  const load = async (id: Uuid) =>
    countAdmissions(requireList(await listAdmissionApplications({ instituteId: id }), 'Admissions'))
  return loadForInstitute(instituteId, countAdmissions([]), load, 'Failed to load admissions applications')
}

export const admissionCountsQuery = instituteQuery((id) => adminQueryKeys.admissions(id, 'counts'), loadAdmissionCounts)
export const useAdmissionCountsQuery = adminQueryHook(admissionCountsQuery)

export const admissionsQuery = instituteQuery(adminQueryKeys.admissions, loadAdmissionApplications)
export const useAdmissionsListQuery = adminQueryHook(admissionsQuery)
