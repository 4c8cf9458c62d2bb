/*
 * Keeps the ledger of issued certificates and the recommendations for them. `issue` validates a
 * certificate whose number the client has chosen, refuses a number already in the institute's
 * ledger, and stores it as issued. `revoke` later moves it to a final status but leaves the row in
 * place, which is what keeps its number taken.
 */
import type { Api, Call } from '../kit/api.ts'
import { flag, idOf, nullable, oneOf, optional, text, whole } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { newestFirst } from '../kit/lists.ts'
import { conflict } from '../kit/refusal.ts'
import { now } from '../kit/time.ts'

/**
 * The institute is resolved first because the body's record ids and the search for duplicate
 * numbers both depend on it.
 */
function issue(call: Call) {
  const { world } = call
  const instituteId = call.bodyInstitute()
  // The names with an underscore are validated but kept out of `fields`, so they do not reach the
  // stored row. The title is taken out too, and is stored as `templateName`.
  const {
    title,
    generatedDocumentId: _document,
    teacherId: _teacher,
    metadataOnly: _metadataOnly,
    ...fields
  } = call.body(
    {
      templateId: idOf('documentTemplates'),
      studentId: nullable(idOf('students')),
      title: text({ max: 200 }),
      category: nullable(text({ min: 0 })),
      recipientName: text({ max: 200 }),
      recipientRef: nullable(text({ min: 0 })),
      certificateNumber: text({ max: 100, form: /\d$/ }),
      year: whole({ min: 1900, max: 2100 }),
      fileKind: oneOf('pptx', 'html'),
      assetPath: nullable(text()),
      metadataOnly: flag,
      generatedDocumentId: optional(idOf('generatedDocuments')),
      teacherId: optional(idOf('teachers')),
    },
    instituteId,
  )
  // A number is never reused, in any year or template, even after its certificate is revoked.
  if (world.ledgerCertificates.where({ instituteId, certificateNumber: fields.certificateNumber })[0])
    throw conflict('Certificate number already issued')
  // The number's form demands a final digit, so the match for `sequence` cannot be null:
  // `CERT/2026/000777` gives 777. The template's version is copied at the time of issue, so it
  // records which version was used.
  return world.ledgerCertificates.save({
    id: newId(),
    instituteId,
    ...fields,
    sequence: Number(/\d+$/.exec(fields.certificateNumber)![0]),
    templateVersion: world.documentTemplates.get(fields.templateId)!.version,
    templateName: title,
    issuedAt: now(),
    issuedByUserId: call.caller.id,
    status: 'issued',
  })
}

function revoke(call: Call) {
  const certificate = call.record(call.world.ledgerCertificates)
  const { status = 'revoked' } = call.body({ reason: text(), status: optional(oneOf('revoked', 'superseded')) })
  // Repeating a request is harmless because an equal status returns the row as it is. This check
  // must precede the next one, which would otherwise answer the repeat with a conflict. A revoked
  // certificate cannot become superseded, or the other way round.
  if (certificate.status === status) return certificate
  if (certificate.status !== 'issued') throw conflict(`This certificate is already ${certificate.status}.`)
  return call.world.ledgerCertificates.change(certificate.id, { status })
}

export function certificates(api: Api) {
  api.get('/certificates/recommendations', (call) => call.records(call.world.certificateRecommendations, 'status'))
  api.patch('/certificates/recommendations/:id', (call) => {
    const { id, instituteId } = call.record(call.world.certificateRecommendations)
    // The recommendation's own institute is passed along with this shape, so that the id of the
    // issued certificate is checked against that institute and not one named by the client.
    const shape = {
      status: oneOf('pending', 'dismissed', 'issued'),
      issuedCertificateId: nullable(idOf('ledgerCertificates')),
    }
    return call.world.certificateRecommendations.change(id, call.change(shape, instituteId))
  })
  api.get('/certificates/platform-templates', (call) => {
    call.enterAny()
    // Always empty, because in the stand-in the platform's operators have not published any design.
    return []
  })

  api.get('/certificates', (call) => {
    const found = call.records(call.world.ledgerCertificates, 'studentId', 'status', 'templateId')
    return newestFirst(found, ({ issuedAt }) => issuedAt)
  })
  api.post('/certificates', issue)
  api.post('/certificates/:id/revoke', revoke)
}
