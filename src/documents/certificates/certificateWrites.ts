import { getAdminApiClient, queueAdminWrite } from '../../core/api/admin.ts'
import { toWire } from '../../core/api/changes.ts'
import { isUuid, requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { Recognition } from '../../core/api/write.ts'
import { pageUserId } from '../../core/auth/pageUser.ts'
import type { CertificateRecommendationDto, LedgerCertificateDto } from '../../data/documents/certificates.ts'
import { withLedgerTemplate } from './ledgerTemplates.ts'
import type { IssuedCertificateRecord } from './numbering.ts'

const CERTIFICATES_PATH = '/api/v1/certificates'

/** Request body for the service's ledger. The certificate's file stays on the device. */
function ledgerEntry(instituteId: Uuid, record: IssuedCertificateRecord) {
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
  // Recognises an entry that was saved although its response was lost. Matches the student too, because a colleague may
  // have used the same number.
  const recognise: Recognition<LedgerCertificateDto> = {
    like: { certificateNumber, recipientName, studentId },
    isUnique: true,
    // Ids of earlier entries with this number. There are none, because the number is new.
    before: [],
    in: withQuery(CERTIFICATES_PATH, { institute_id, student_id: studentId ?? undefined }),
  }
  return { body, recognise }
}

export async function createCertificateRecord(
  instituteId: Uuid,
  record: IssuedCertificateRecord,
  client = getAdminApiClient(),
) {
  const { body, recognise } = ledgerEntry(instituteId, record)
  return client.post<LedgerCertificateDto>(CERTIFICATES_PATH, body, { complete: { withLedgerTemplate }, recognise })
}

/** Queues the entry when the page closes, even if its request is already running. */
export function queueCertificateRecord(instituteId: Uuid, record: IssuedCertificateRecord) {
  const attempt = { sentAt: Date.now(), before: [] }
  const entry = ledgerEntry(instituteId, record)
  return queueAdminWrite({
    method: 'POST',
    path: CERTIFICATES_PATH,
    completion: 'withLedgerTemplate',
    userId: pageUserId(),
    attempt,
    ...entry,
  })
}

export async function revokeCertificate(certificateId: Uuid, reason: string, client = getAdminApiClient()) {
  const path = `${CERTIFICATES_PATH}/${requireUuid(certificateId, 'certificate_id')}/revoke`
  return client.post<LedgerCertificateDto>(path, { reason: reason.trim() }, { expectedFields: { status: 'revoked' } })
}

export async function dismissRecommendation(recommendationId: Uuid, client = getAdminApiClient()) {
  const id = requireUuid(recommendationId, 'recommendation id')
  return client.patch<CertificateRecommendationDto>(
    `${CERTIFICATES_PATH}/recommendations/${id}`,
    toWire({ status: 'dismissed', issuedCertificateId: null }),
  )
}
