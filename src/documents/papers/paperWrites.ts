import { getAdminApiClient } from '../../core/api/admin.ts'
import { changedFields, given, toWire } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { textOrNull } from '../../core/format/textOrNull.ts'
import type { DocumentWorkflowState, GeneratedDocumentDto } from '../../data/documents/documents.ts'
import type { DocumentTemplateDto } from '../../data/documents/documentTemplates.ts'

const templatePath = (id: Uuid) => `/api/v1/documents/templates/${requireUuid(id, 'template_id')}`
const documentPath = (id: Uuid) => `/api/v1/documents/generated/${requireUuid(id, 'generated_document_id')}`

/** Missing fields stay unchanged; blank ones are cleared. */
export async function updateDocumentTemplate(
  id: Uuid,
  { name, description, category }: Partial<Pick<DocumentTemplateDto, 'name' | 'description' | 'category'>>,
  client = getAdminApiClient(),
) {
  const changes = {
    name: name?.trim(),
    description: given(description, textOrNull),
    category: given(category, textOrNull),
  }
  return client.patch<DocumentTemplateDto>(templatePath(id), changedFields(toWire(changes)))
}

export async function activateDocumentTemplate(id: Uuid, client = getAdminApiClient()) {
  const expectedFields = { status: 'active' }
  return client.post<DocumentTemplateDto>(`${templatePath(id)}/activate`, undefined, { expectedFields: expectedFields })
}

export async function archiveDocumentTemplate(id: Uuid, client = getAdminApiClient()) {
  const expectedFields = { status: 'archived' }
  return client.post<DocumentTemplateDto>(`${templatePath(id)}/archive`, undefined, { expectedFields: expectedFields })
}

export async function deleteDocumentTemplate(id: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(templatePath(id))
}

interface NewDocument
  extends Pick<GeneratedDocumentDto, 'instituteId' | 'templateId' | 'title' | 'recipientName' | 'recipientRef'> {
  studentId: Uuid
  /** The service creates only one document per key, however often it receives the request. */
  generationKey: string
  payload: GeneratedDocumentDto['payload']
}

/** Makes a draft, which only the office sees. */
export async function createGeneratedDocument(document: NewDocument, client = getAdminApiClient()) {
  requireUuid(document.instituteId, 'institute_id')
  requireUuid(document.templateId, 'template_id')
  return client.post<GeneratedDocumentDto>('/api/v1/documents/generated', toWire(document), {
    record: document.generationKey,
  })
}

export async function transitionGeneratedDocument(
  id: Uuid,
  workflowState: DocumentWorkflowState,
  client = getAdminApiClient(),
) {
  const expectedFields = { workflowState, status: workflowState }
  return client.post<GeneratedDocumentDto>(`${documentPath(id)}/transition`, toWire({ workflowState }), {
    expectedFields: expectedFields,
  })
}

/** Regenerates the file under its existing number and notifies the family again, so never retry it automatically. */
export async function republishGeneratedDocument(id: Uuid, title: string, client = getAdminApiClient()) {
  return client.post<GeneratedDocumentDto>(`${documentPath(id)}/republish`, { title: title.trim(), notify: true })
}

export async function deleteGeneratedDocument(id: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(documentPath(id))
}
