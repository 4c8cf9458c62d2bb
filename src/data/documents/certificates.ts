import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { textOrNull } from '../../core/format/textOrNull.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { fallbackEntityLabel } from '../entityLabel.ts'
import { type AdminListResult, loadMappedList, requireList } from '../loading.ts'

/** The service's record of a certificate. The device numbers, fills in and saves the certificate itself. */
export interface LedgerCertificateDto {
  id: Uuid
  instituteId: Uuid
  /** "CERT/2026/000001" */
  certificateNumber: string
  /** The digits at the end of the number. */
  sequence: number
  year: number
  studentId: Uuid | null
  recipientName: string
  /** The admission number. */
  recipientRef: string | null
  /** "Sports & activities" */
  category: string | null
  templateId: Uuid
  templateVersion: number
  templateName: string
  issuedAt: IsoTime
  issuedByUserId: Uuid | null
  fileKind: 'pptx' | 'html'
  status: 'issued' | 'superseded' | 'revoked'
  assetPath: string | null
}

/** A certificate that a student's achievement has earned. */
export interface CertificateRecommendationDto {
  id: Uuid
  instituteId: Uuid
  /** "First place, 100 m sprint" */
  achievementTitle: string
  studentName: string
  /** "Class 10-A" */
  studentClassLabel: string | null
  recommendedByName: string
  createdAt: IsoTime
  status: 'pending' | 'dismissed' | 'issued'
  issuedCertificateId: Uuid | null
}

export interface IssuedCertificateListItem
  extends Pick<
    LedgerCertificateDto,
    | 'id'
    | 'certificateNumber'
    | 'issuedByUserId'
    | 'studentId'
    | 'templateId'
    | 'templateVersion'
    | 'templateName'
    | 'issuedAt'
    | 'status'
  > {
  studentName: string
  admissionNumber: string | null
  categoryName: string
  issuedBy: string
  /** Name of the stored file, or a note that the service has none. Usually only the device has the file. */
  file: string
}

async function listIssuedCertificates({ instituteId }: { instituteId: Uuid }, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<LedgerCertificateDto[]>(withQuery('/api/v1/certificates', { institute_id }))
}

const fileNameOf = (path: string) => path.split('/').at(-1) || path

function certificateDtoToListItem(certificate: LedgerCertificateDto): IssuedCertificateListItem {
  const path = textOrNull(certificate.assetPath)
  return {
    id: certificate.id,
    certificateNumber: certificate.certificateNumber,
    studentId: certificate.studentId,
    studentName: certificate.recipientName,
    admissionNumber: textOrNull(certificate.recipientRef),
    categoryName: textOrNull(certificate.category) ?? 'Uncategorized',
    templateId: certificate.templateId,
    templateVersion: certificate.templateVersion ?? 1,
    templateName: certificate.templateName,
    issuedAt: certificate.issuedAt,
    issuedByUserId: certificate.issuedByUserId,
    issuedBy: fallbackEntityLabel(certificate.issuedByUserId, 'User'),
    file: path ? fileNameOf(path) : 'Ledger only (no server file)',
    status: certificate.status,
  }
}

/** Converts the service's certificates for the list, newest first. */
const certificateDtosToListItems = (certificates: LedgerCertificateDto[]) =>
  requireList(certificates, 'Certificates')
    .map(certificateDtoToListItem)
    .toSorted((one, other) => Date.parse(other.issuedAt) - Date.parse(one.issuedAt))

export async function loadIssuedCertificates(
  instituteId: Uuid | null,
): Promise<AdminListResult<IssuedCertificateListItem>> {
  return loadMappedList(
    instituteId,
    (id) => listIssuedCertificates({ instituteId: id }),
    certificateDtosToListItems,
    'Failed to load issued certificates',
  )
}

export const issuedCertificatesQuery = instituteQuery(
  (id) => adminQueryKeys.templates(id, 'issued'),
  loadIssuedCertificates,
)
export const useIssuedCertificatesQuery = adminQueryHook(issuedCertificatesQuery)

async function listPendingRecommendations({ instituteId }: { instituteId: Uuid }, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  const path = withQuery('/api/v1/certificates/recommendations', { institute_id, status: 'pending' })
  return client.get<CertificateRecommendationDto[]>(path)
}

export const certificateRecommendationsQuery = instituteQuery(
  (id) => adminQueryKeys.templates(id, 'recommendations'),
  (instituteId) =>
    loadMappedList(
      instituteId,
      (id) => listPendingRecommendations({ instituteId: id }),
      (recommendations) => requireList(recommendations, 'Certificate recommendations'),
      'Failed to load certificate recommendations',
    ),
)
export const useCertificateRecommendationsQuery = adminQueryHook(certificateRecommendationsQuery)
