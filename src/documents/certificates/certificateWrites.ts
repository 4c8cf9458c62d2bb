import { getAdminApiClient } from '../../core/api/admin.ts'
import { toWire } from '../../core/api/changes.ts'
import { isUuid, requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { CertificateRecommendationDto, LedgerCertificateDto } from '../../data/certificates.ts'
import { withLedgerTemplate } from './ledgerTemplates.ts'
import type { IssuedCertificateRecord } from './numbering.ts'

const CERTIFICATES_PATH = '/api/v1/certificates'

/** Notes a certificate in the service's ledger. Its file stays on the device. */
export async function createCertificateRecord(
  instituteId: Uuid,
  record: IssuedCertificateRecord,
  client = getAdminApiClient(),
) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  const { certificateNumber, studentName: recipientName } = record
  const studentId = isUuid(record.studentId) ? record.studentId.trim() : null
  const body = toWire({
    instituteId: institute_id,
    studentId,
    title: record.templateName,
    templateVersion: record.templateVersion,
    category: record.categoryName,
    recipientName,
    recipientRef: record.admissionNumber ?? null,
    certificateNumber,
    year: record.year,
    assetPath: null,
    fileKind: record.fileKind,
    metadataOnly: true,
  })
  // A number is taken once, but not by this student if a colleague was faster.
  return client.post<LedgerCertificateDto>(CERTIFICATES_PATH, body, {
    complete: withLedgerTemplate,
    recognise: {
      like: { certificateNumber, recipientName, studentId },
      once: true,
      in: withQuery(CERTIFICATES_PATH, { institute_id, student_id: studentId ?? undefined }),
    },
  })
}

export async function revokeCertificate(certificateId: Uuid, reason: string, client = getAdminApiClient()) {
  const path = `${CERTIFICATES_PATH}/${requireUuid(certificateId, 'certificate_id')}/revoke`
  return client.post<LedgerCertificateDto>(path, { reason: reason.trim() }, { becomes: { status: 'revoked' } })
}

export async function dismissRecommendation(recommendationId: Uuid, client = getAdminApiClient()) {
  const id = requireUuid(recommendationId, 'recommendation id')
  return client.patch<CertificateRecommendationDto>(
    `${CERTIFICATES_PATH}/recommendations/${id}`,
    toWire({ status: 'dismissed', issuedCertificateId: null }),
  )
}
