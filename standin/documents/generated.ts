/*
 * Turns templates into documents for a student or teacher and takes them through review to
 * publication. `create` stores a draft, `transition` moves it between states and gives it a number
 * on publication, and `republish` changes a published document under the same number. Publication
 * is final: a published document can neither leave that state nor be deleted, and the numbering
 * depends on this. Answers go through `answer`, which removes the internal links to people.
 */
import type { GeneratedDocumentDto } from '../../src/data/documents/documents.ts'
import { familiesOf, notify } from '../communication/notify.ts'
import type { Api, Call } from '../kit/api.ts'
import { flag, free, idOf, nullable, oneOf, optional, text } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { newestFirst } from '../kit/lists.ts'
import { drawPdf } from '../kit/pdf.ts'
import { conflict } from '../kit/refusal.ts'
import { now, today } from '../kit/time.ts'
import { without } from '../kit/without.ts'
import type { World } from '../world.ts'

/**
 * A document as stored. It includes the student or teacher whom the document is about, because students and their
 * parents see the document in the portal.
 */
export type GeneratedDocument = GeneratedDocumentDto & { studentId: string | null; teacherId: string | null }

const answer = (document: GeneratedDocument): GeneratedDocumentDto => without(document, 'studentId', 'teacherId')

/** Published documents are never deleted, so the count of this year's numbers gives the next one. */
function nextNumber(world: World, instituteId: string): string {
  // Numbers start again each year and are separate for each institute. With four numbers taken in
  // 2026, the next is `DOC/2026/000005`.
  const prefix = `DOC/${today().slice(0, 4)}/`
  const taken = world.generatedDocuments
    .where({ instituteId })
    .filter(({ certificateNumber }) => certificateNumber?.startsWith(prefix))
  return `${prefix}${String(taken.length + 1).padStart(6, '0')}`
}

function tellFamily(world: World, { instituteId, studentId, title, recipientName }: GeneratedDocument) {
  // Documents about a teacher, or about nobody in the records, have no family to notify.
  if (!studentId) return
  const body = `"${title}" of ${recipientName} is in the documents.`
  const message = { title: 'New document', body, category: 'documents', priority: 'normal' } as const
  notify(world, { instituteId, ...message }, familiesOf(world, studentId))
}

function transition(call: Call) {
  const { generatedDocuments } = call.world
  const document = call.record(generatedDocuments)
  const { workflowState, rejectionReason = null } = call.body({
    workflowState: oneOf('draft', 'teacher_review', 'admin_review', 'published', 'rejected'),
    rejectionReason: optional(nullable(text({ min: 0 }))),
  })
  // A repeated request returns the document untouched, so a second publish neither takes another
  // number nor notifies the family again. It has to come before the check below, which would
  // refuse it.
  if (document.workflowState === workflowState) return answer(document)
  if (document.workflowState === 'published') throw conflict('A published document stays published.')
  // This is `false` for every other state, and spreading `false` below adds no fields. The number
  // is computed before the change is stored, while the document itself has none and is not
  // counted.
  const publication = workflowState === 'published' && {
    publishedAt: now(),
    certificateNumber: nextNumber(call.world, document.instituteId),
    portalVisibility: 'visible',
  }
  // `status` mirrors `workflowState` and must change with it. A rejection reason lasts only while
  // the document is rejected: any other move clears it, even if the body sends one.
  const next = generatedDocuments.change(document.id, {
    workflowState,
    status: workflowState,
    rejectionReason: workflowState === 'rejected' ? rejectionReason : null,
    ...publication,
  })
  if (publication) tellFamily(call.world, next)
  return answer(next)
}

function republish(call: Call) {
  const { generatedDocuments } = call.world
  const document = call.record(generatedDocuments)
  if (document.workflowState !== 'published') throw conflict('Only a published document can be published again.')
  // The flag is renamed because `notify` is already the imported function. It is also separated
  // from `change`, so it is not stored with the document.
  const { notify: tells, ...change } = call.change({ title: text({ max: 200 }), payload: free, notify: flag })
  // The certificate number is not touched, while the publication time moves to now, which changes
  // the date printed in the PDF.
  const next = generatedDocuments.change(document.id, { ...change, publishedAt: now() })
  if (tells) tellFamily(call.world, next)
  return answer(next)
}

/**
 * Returns a temporary URL of a document. The file is generated when the URL is opened, from the record's data at that
 * time.
 */
async function signedUrl(call: Call) {
  const { id } = call.record(call.world.generatedDocuments)
  // Only the id is captured. The record is looked up again when the content is drawn, so a title
  // changed after the URL was made appears in the file.
  const content = () => {
    const { title, recipientName, payload, certificateNumber, publishedAt, createdAt } =
      call.world.generatedDocuments.get(id)!
    // Missing labels are dropped before joining, so a class without a section leaves no stray
    // space.
    const place = [payload.classLabel, payload.sectionLabel].filter(Boolean).join(' ')
    const number = certificateNumber ?? 'Draft without a number'
    // An empty place is filtered out, so it does not leave a blank line. A draft shows its
    // creation date, cut to the ten characters of `YYYY-MM-DD`.
    return drawPdf(title, [recipientName, place, number, (publishedAt ?? createdAt).slice(0, 10)].filter(Boolean))
  }
  // The file id depends only on the document, so each request for a URL registers the file under
  // the same id.
  const file = call.world.files.add({ id: `documents/${id}.pdf`, type: 'application/pdf', content })
  return { signedUrl: (await call.signedUrl(file.id)).url }
}

function create(call: Call) {
  const { world } = call
  const instituteId = call.bodyInstitute()
  const {
    generationKey,
    payload,
    teacherId = null,
    studentId = null,
    ...fields
  } = call.body(
    {
      templateId: idOf('documentTemplates'),
      title: text({ max: 200 }),
      studentId: optional(idOf('students')),
      teacherId: optional(idOf('teachers')),
      recipientName: text({ max: 200 }),
      recipientRef: nullable(text({ min: 0 })),
      generationKey: text(),
      payload: free,
    },
    instituteId,
  )
  // The generation key makes creation repeatable: a retry after a lost response finds the first
  // document through the key kept in its payload. The search covers one institute, so two
  // institutes may use equal keys.
  const known = world.generatedDocuments
    .where({ instituteId })
    .find((document) => document.payload.generationKey === generationKey)
  // Comes before the check of the template, so a retry still succeeds if the template has been
  // archived in the meantime. The other fields of the retry are ignored.
  if (known) return answer(known)
  const template = world.documentTemplates.get(fields.templateId)!
  if (template.status !== 'active') throw conflict('Documents can be made from active templates only.')
  // The type is copied from the template and not accepted from the client. The key is spread last,
  // so it overrides a `generationKey` that the client put in the payload.
  return answer(
    world.generatedDocuments.save({
      id: newId(),
      instituteId,
      ...fields,
      studentId,
      teacherId,
      type: template.type,
      payload: { ...payload, generationKey },
      status: 'draft',
      workflowState: 'draft',
      certificateNumber: null,
      publishedAt: null,
      portalVisibility: null,
      rejectionReason: null,
      generatedByUserId: call.caller.id,
      createdAt: now(),
      updatedAt: '',
    }),
  )
}

export function generatedDocuments(api: Api) {
  api.get('/documents/generated', (call) => {
    const documents = call.records(call.world.generatedDocuments, 'type', 'workflowState')
    return newestFirst(documents, ({ createdAt }) => createdAt).map(answer)
  })
  api.post('/documents/generated', create)
  api.get('/documents/generated/:id/signed-url', signedUrl)
  api.post('/documents/generated/:id/transition', transition)
  api.post('/documents/generated/:id/republish', republish)
  api.delete('/documents/generated/:id', (call) => {
    // If there is no record to delete, the handler ends without an error and changes nothing.
    const document = call.recordToDelete(call.world.generatedDocuments)
    if (document?.workflowState === 'published') throw conflict('A published document cannot be deleted.')
    if (document) call.world.generatedDocuments.delete(document.id)
  })
}
