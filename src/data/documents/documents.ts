import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { fallbackEntityLabel } from '../entityLabel.ts'
import { firstText } from '../freeText.ts'
import { type AdminListResult, loadMappedList, requireList } from '../loading.ts'
import type { DocumentTemplateKind } from './documentTemplates.ts'

export type DocumentWorkflowState = 'draft' | 'teacher_review' | 'admin_review' | 'published' | 'rejected'

export interface GeneratedDocumentDto {
  id: Uuid
  instituteId: Uuid
  templateId: Uuid
  title: string
  /** Kind of the template. */
  type: DocumentTemplateKind
  recipientName: string
  /** The admission number, else the id of the student. */
  recipientRef: string | null
  payload: {
    /** A repeated request with the same key creates no second document. */
    generationKey?: string
    generationBatchId?: string
    classLabel?: string | null
    sectionLabel?: string | null
    rollNo?: string | null
    admissionNumber?: string | null
    [field: string]: unknown
  }
  /** The same word as `workflowState`. */
  status: string
  workflowState: DocumentWorkflowState
  /** The number of the document, given when it is published. */
  certificateNumber: string | null
  publishedAt: IsoTime | null
  portalVisibility: string | null
  rejectionReason: string | null
  generatedByUserId: Uuid | null
  createdAt: IsoTime
  updatedAt: IsoTime
}

interface WorkflowHistoryEntry {
  state: DocumentWorkflowState
  actor: string
  at: IsoTime
  comment?: string
}

export interface GeneratedDocumentItem {
  id: Uuid
  templateId: Uuid
  templateName: string
  kind: DocumentTemplateKind
  recipientName: string
  recipientRef: string
  classLabel: string | null
  sectionLabel: string | null
  generatedAt: IsoTime
  generatedBy: string
  status: string
  workflowState: DocumentWorkflowState
  publishedAt: IsoTime | null
  portalVisibility: string | null
  rejectionReason: string | null
  certificateNumber?: string
  workflowHistory: WorkflowHistoryEntry[]
}

export async function listGeneratedDocuments(
  {
    instituteId,
    type,
    workflowState,
  }: { instituteId: Uuid; type?: DocumentTemplateKind; workflowState?: DocumentWorkflowState },
  client = getAdminApiClient(),
) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  const filters = { institute_id, type, workflow_state: workflowState }
  return client.get<GeneratedDocumentDto[]>(withQuery('/api/v1/documents/generated', filters))
}

export async function getGeneratedDocumentSignedUrl(documentId: Uuid, client = getAdminApiClient()) {
  const id = requireUuid(documentId, 'generated_document_id')
  return client.get<{ signedUrl: string }>(`/api/v1/documents/generated/${id}/signed-url`)
}

const generatedBy = ({ generatedByUserId }: GeneratedDocumentDto) => fallbackEntityLabel(generatedByUserId, 'User')

/**
 * Returns the workflow steps that the document's record shows. Reviews are missing, because the record does not store
 * them.
 */
function buildDocumentWorkflowHistory(document: GeneratedDocumentDto): WorkflowHistoryEntry[] {
  const { workflowState, createdAt, updatedAt, publishedAt, rejectionReason } = document
  const history: WorkflowHistoryEntry[] = [{ state: 'draft', actor: generatedBy(document), at: createdAt }]
  if (workflowState === 'published' && publishedAt)
    history.push({ state: workflowState, actor: 'System', at: publishedAt })
  if (workflowState === 'rejected')
    history.push({ state: workflowState, actor: 'Admin', at: updatedAt, comment: rejectionReason ?? undefined })
  return history
}

function generatedDocumentDtoToItem(document: GeneratedDocumentDto): GeneratedDocumentItem {
  return {
    id: document.id,
    templateId: document.templateId,
    templateName: document.title,
    kind: document.type,
    recipientName: document.recipientName,
    recipientRef: document.recipientRef?.trim() || '—',
    classLabel: firstText(document.payload, 'classLabel') || null,
    sectionLabel: firstText(document.payload, 'sectionLabel') || null,
    generatedAt: document.createdAt,
    generatedBy: generatedBy(document),
    status: document.status,
    workflowState: document.workflowState,
    publishedAt: document.publishedAt,
    portalVisibility: document.portalVisibility,
    rejectionReason: document.rejectionReason,
    certificateNumber: document.certificateNumber ?? undefined,
    workflowHistory: buildDocumentWorkflowHistory(document),
  }
}

export function generatedDocumentDtosToItems(documents: GeneratedDocumentDto[]): GeneratedDocumentItem[] {
  return requireList(documents, 'Documents generated').map(generatedDocumentDtoToItem)
}

export async function loadGeneratedDocuments(
  instituteId: Uuid | null,
  { workflowState }: { workflowState?: DocumentWorkflowState } = {},
): Promise<AdminListResult<GeneratedDocumentItem>> {
  return loadMappedList(
    instituteId,
    (id) => listGeneratedDocuments({ instituteId: id, workflowState }),
    generatedDocumentDtosToItems,
    'Failed to load generated documents',
  )
}

export const publishedDocumentsQuery = instituteQuery(
  (id) => adminQueryKeys.documents(id, 'published'),
  (id) => loadGeneratedDocuments(id, { workflowState: 'published' }),
)
export const usePublishedDocumentsQuery = adminQueryHook(publishedDocumentsQuery)
