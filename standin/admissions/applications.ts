/*
 * Serves student applications and their documents: listing, deciding, and checking papers. A
 * decision moves an application to approved or rejected, and approval is what `convertToStudent`
 * later requires. The stored rows carry fields that clients don't get, so answers pass through one
 * of two functions that strip them. Document files are not stored but drawn on demand.
 */
import type { AdmissionApplicationDto, AdmissionDocumentDto } from '../../src/data/admissions/admissions.ts'
import { drawInitials } from '../firstData/drawing.ts'
import type { Api, Call } from '../kit/api.ts'
import { nullable, oneOf, optional, text } from '../kit/body.ts'
import { newestFirst } from '../kit/lists.ts'
import { drawPdf } from '../kit/pdf.ts'
import { conflict, notFound } from '../kit/refusal.ts'
import { without } from '../kit/without.ts'
import { convertToStudent } from './conversion.ts'

export type AdmissionApplication = AdmissionApplicationDto & {
  /** The parent whose account was created when the applicant became a student. */
  convertedParentId: string | null
}

/**
 * The added fields tie a document to its application and record whether a file exists;
 * `documentAnswer` strips them again.
 */
export type AdmissionDocument = AdmissionDocumentDto & {
  instituteId: string
  applicationId: string
  assetPath: string | null
}

const answer = (application: AdmissionApplication): AdmissionApplicationDto => without(application, 'convertedParentId')

const documentAnswer = (document: AdmissionDocument): AdmissionDocumentDto =>
  without(document, 'instituteId', 'applicationId', 'assetPath')

/**
 * Lists, for each decision, the statuses it may start from. Verification can lead to a rejection
 * but not straight to an approval.
 */
const MAY_DECIDE = { approved: ['review'], rejected: ['review', 'verification'] }

function transition(call: Call) {
  const { admissionApplications } = call.world
  const application = call.record(admissionApplications)
  const { status, decisionNote } = call.body({
    status: oneOf('approved', 'rejected'),
    decisionNote: optional(nullable(text({ min: 0 }))),
  })
  // Repeating a decision succeeds and leaves the record, including its note, as it stands. Without
  // this line it would be refused below, since no decision may start from itself.
  if (application.status === status) return answer(application)
  if (!MAY_DECIDE[status].includes(application.status))
    throw conflict(`An application in the status "${application.status}" cannot be ${status}.`)
  // Leaving the note out keeps the old one, while sending null clears it.
  const note = decisionNote === undefined ? application.decisionNote : decisionNote
  return answer(admissionApplications.change(application.id, { status, decisionNote: note }))
}

function changeDocument(call: Call) {
  const { admissionDocuments } = call.world
  const document = call.record(admissionDocuments)
  const change = call.change({
    status: oneOf('not_uploaded', 'uploaded', 'under_review', 'verified', 'rejected', 'resubmission_required'),
    note: nullable(text({ min: 0 })),
    fileName: nullable(text({ min: 0 })),
    assetPath: nullable(text({ min: 0 })),
  })
  // An empty change answers with the document as it is and writes nothing.
  if (Object.keys(change).length === 0) return documentAnswer(document)
  // Verifying a document clears the note on what was wrong with it.
  const cleared = change.status === 'verified' && change.note === undefined ? { note: null } : {}
  // `cleared` is spread last but is filled only if no note was sent, so a note sent along with
  // `verified` is kept.
  return documentAnswer(admissionDocuments.change(document.id, { ...change, ...cleared }))
}

/** Returns a temporary URL of an applicant's document. The file is generated when the URL is opened. */
async function signedUrl(call: Call) {
  const { id, assetPath, docType, fileName, applicationId } = call.record(call.world.admissionDocuments)
  // The path only shows that a file was uploaded; the content below is not read from it.
  if (!assetPath) throw notFound('This file')
  const applicant = call.world.admissionApplications.get(applicationId)?.studentDisplayName ?? 'Applicant'
  const isPhoto = docType === 'student_photo'
  // Registered under the same id that is signed below, so that the link leads to this content.
  call.world.files.add({
    id: `admissions/${id}`,
    type: isPhoto ? 'image/svg+xml' : 'application/pdf',
    // A function, so nothing is drawn until the content is needed. The applicant's name was looked
    // up before and is fixed at that point.
    content: () =>
      isPhoto ? drawInitials(applicant) : drawPdf(docType.replaceAll('_', ' '), [applicant, fileName ?? '']),
  })
  return { signedUrl: (await call.signedUrl(`admissions/${id}`)).url }
}

export function applications(api: Api) {
  api.get('/admissions/applications', (call) => {
    const found = call.records(call.world.admissionApplications)
    return newestFirst(found, ({ createdAt }) => createdAt).map(answer)
  })
  api.get('/admissions/applications/:id', (call) => answer(call.record(call.world.admissionApplications)))
  api.post('/admissions/applications/:id/transition', transition)
  api.post('/admissions/applications/:id/convert-to-student', convertToStudent)
  api.get('/admissions/applications/:id/documents', (call) => {
    const { id: applicationId } = call.record(call.world.admissionApplications)
    // The application is fetched through `call.record` first, and its documents are then found by
    // its id.
    return call.world.admissionDocuments.where({ applicationId }).map(documentAnswer)
  })
  api.patch('/admissions/documents/:id', changeDocument)
  api.get('/admissions/documents/:id/signed-url', signedUrl)
}
